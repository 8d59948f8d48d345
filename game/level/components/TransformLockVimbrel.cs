/*
 * Writes the target position and rotation back in OnFrame whenever the transform has drifted from
 * them. Each target has a flag that tells whether it applies, and the nullable properties keep
 * flag and value in step. With UpdateWhenVisible, OnStart ties Enabled to the visibility of the
 * object's meshes; with AlwaysUpdate, it leaves Enabled alone.
 */
using Engine;
using QuenbyCore.Utility;

/// <summary>Pins its object to a place and a rotation, whatever else moves it.</summary>
public sealed class TransformLockVimbrel : Component
{
    private const float SameSqrDistance = 9.99999944e-11f;
    private const float SameDot = 0.999999f;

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

    /// <summary>
    /// Created on first use, so AlwaysUpdate adds no observers to the meshes.
    /// </summary>
    private ControlledMeshRendererCollection Meshes => controlledMeshRendererCollection ??= ControlledMeshRendererCollection.Create(Transform);

    protected override void OnStart()
    {
        if (updateConstraint != UpdateConstraint.UpdateWhenVisible) return;
        // Set once by hand, because the event reports only later changes.
        Enabled = Meshes.IsVisible;
        Meshes.OnVisibilityChanged += FollowVisibility;
    }

    protected override void OnFrame()
    {
        // The negated comparison also holds for NaN, so a broken position is overwritten too. The
        // limit corresponds to a distance of about 0.00001.
        if (hasTargetPosition && !((Transform.Position - targetPosition).SqrLength < SameSqrDistance)) Transform.Position = targetPosition;
        // A dot product of 0.999999 is a turn of about 0.16 degrees; smaller deviations are left
        // alone.
        if (hasTargetRotation && !(Quaternion.Dot(Transform.Rotation, targetRotation) > SameDot)) Transform.Rotation = targetRotation;
    }

    private void FollowVisibility(ControlledMeshRendererCollection meshes, bool isVisible) => Enabled = isVisible;
}
