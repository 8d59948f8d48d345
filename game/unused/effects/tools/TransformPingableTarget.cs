using Engine;
using QuenbyCore.Utility;

/// <summary>A maker's note on how an object would like to be moved to this place. Nothing reads it in play.</summary>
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
