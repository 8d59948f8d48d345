using Engine;
using QuenbyCore.Utility;

/// <summary>Notes for level designers on how an object should move to this position. Not used during play.</summary>
public sealed class TransformPingableTarget : Component
{
    public float durationForward;
    public float durationBack;
    public Interpolation interpolationForward;
    public Interpolation interpolationBack;

    public Transform CachedTransform => Transform;
    public float GetSpeedForward() => 1f / durationForward;
    public float GetSpeedBack() => 1f / durationBack;
}
