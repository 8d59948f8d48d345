using Engine;

namespace QuenbyCore.Utility;

/// <summary>Keeps an object at a fixed position, rotation, or both.</summary>
public sealed class TransformLock : Component
{
    public bool hasTargetPosition;
    public Vector3 targetPosition;
    public bool hasTargetRotation;
    public Quaternion targetRotation = Quaternion.Identity;

    /// <summary>Whether the target values are relative to the parent.</summary>
    public bool localSpace;

    /// <summary>Whether the position and rotation are set at the end of the frame, after all other movements.</summary>
    public bool lateUpdate;

    public bool onlyInStart;

    /// <summary>The fixed position, or null if the object can move freely.</summary>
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
