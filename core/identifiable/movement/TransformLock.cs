using Engine;

namespace QuenbyCore.Utility;

/// <summary>Holds an object in a place, in a rotation, or in both.</summary>
public sealed class TransformLock : Component
{
    public bool hasTargetPosition;
    public Vector3 targetPosition;
    public bool hasTargetRotation;
    public Quaternion targetRotation = Quaternion.Identity;

    /// <summary>Relative to the parent, not in the world.</summary>
    public bool localSpace;

    /// <summary>Puts it back after everything else has moved in a frame.</summary>
    public bool lateUpdate;

    public bool onlyInStart;

    /// <summary>Nothing lets the object move freely.</summary>
    public Vector3? TargetPosition
    {
        get => hasTargetPosition ? targetPosition : null;
        set
        {
            hasTargetPosition = value.HasValue;
            targetPosition = value ?? targetPosition;
        }
    }

    public Quaternion? TargetRotation
    {
        get => hasTargetRotation ? targetRotation : null;
        set
        {
            hasTargetRotation = value.HasValue;
            targetRotation = value ?? targetRotation;
        }
    }

    public Vector3 Position => TargetPosition ?? CurrentPosition;
    public Quaternion Rotation => TargetRotation ?? CurrentRotation;

    private Vector3 CurrentPosition => localSpace ? Transform.LocalPosition : Transform.Position;
    private Quaternion CurrentRotation => localSpace ? Transform.LocalRotation : Transform.Rotation;

    protected override void OnStart()
    {
        if (onlyInStart) Apply();
    }

    protected override void OnFrame()
    {
        if (!lateUpdate && !onlyInStart) Apply();
    }

    protected override void OnAfterFrame()
    {
        if (lateUpdate && !onlyInStart) Apply();
    }

    private void Apply()
    {
        if (hasTargetPosition && CurrentPosition != targetPosition)
        {
            if (localSpace) Transform.LocalPosition = targetPosition;
            else Transform.Position = targetPosition;
        }

        if (!hasTargetRotation || CurrentRotation == targetRotation) return;
        if (localSpace) Transform.LocalRotation = targetRotation;
        else Transform.Rotation = targetRotation;
    }
}
