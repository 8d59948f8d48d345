using Engine;

/// <summary>Keeps its object at a fixed position and rotation, even if other components move it.</summary>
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

    /// <summary>The fixed position, or null if the object can move freely.</summary>
    public Vector3? TargetPosition
    {
        get => hasTargetPosition ? targetPosition : null;
        set
        {
            hasTargetPosition = value is not null;
            targetPosition = value ?? default;
        }
    }

    /// <summary>The fixed rotation, or null if the object can rotate freely.</summary>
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
