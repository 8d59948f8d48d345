using Engine;

/// <summary>Pins its object to a place and a rotation, whatever else moves it.</summary>
public sealed class TransformLockVimbrel : Component
{
    public bool hasTargetPosition;
    public Vector3 targetPosition;
    public bool hasTargetRotation;
    public Quaternion targetRotation = Quaternion.Identity;
    public UpdateConstraint updateConstraint;

    private ControlledMeshRendererCollection? controlledMeshRendererCollection;

    public enum UpdateConstraint
    {
        UpdateWhenVisible = 0,
        AlwaysUpdate = 1,
    }

    /// <summary>Nothing leaves the object where it is.</summary>
    public Vector3? TargetPosition
    {
        get => hasTargetPosition ? targetPosition : null;
        set
        {
            hasTargetPosition = value is not null;
            targetPosition = value ?? default;
        }
    }

    /// <summary>Nothing leaves the object as it is turned.</summary>
    public Quaternion? TargetRotation
    {
        get => hasTargetRotation ? targetRotation : null;
        set
        {
            hasTargetRotation = value is not null;
            targetRotation = value ?? Quaternion.Identity;
        }
    }

    public Vector3 Position => TargetPosition ?? Transform.Position;
    public Quaternion Rotation => TargetRotation ?? Transform.Rotation;

    private ControlledMeshRendererCollection Meshes =>
        controlledMeshRendererCollection ??= ControlledMeshRendererCollection.Create(Transform);

    protected override void OnStart()
    {
        if (updateConstraint != UpdateConstraint.UpdateWhenVisible) return;
        Enabled = Meshes.IsVisible;
        Meshes.OnVisibilityChanged += FollowVisibility;
    }

    protected override void OnFrame()
    {
        if (hasTargetPosition && Transform.Position != targetPosition) Transform.Position = targetPosition;
        if (hasTargetRotation && Transform.Rotation != targetRotation) Transform.Rotation = targetRotation;
    }

    private void FollowVisibility(ControlledMeshRendererCollection meshes, bool isVisible) => Enabled = isVisible;
}
