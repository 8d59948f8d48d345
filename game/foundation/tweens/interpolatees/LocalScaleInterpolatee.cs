using Engine;
using QuenbyCore.Identifiable;

/// <summary>Lets a tween scale an object uniformly between two sizes. Easing curves can overshoot both.</summary>
public sealed class LocalScaleInterpolatee : Interpolatee
{
    public float min = 0.5f;
    public float max = 1f;
    public ControlledTransform target = null!;

    protected override void OnReset() => target = Get<ControlledTransform>()!;

    protected override void Apply(float value)
    {
        if (!target.IsDestroyed) target.LocalScale = Vector3.One * (min + value * (max - min));
    }
}
