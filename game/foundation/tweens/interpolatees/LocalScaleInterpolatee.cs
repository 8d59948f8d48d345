using Engine;
using QuenbyCore.Identifiable;

/// <summary>Grows and shrinks an object evenly, also beyond both sizes.</summary>
public sealed class LocalScaleInterpolatee : Interpolatee
{
    [Serialized] internal float min = 0.5f;
    [Serialized] internal float max = 1f;
    [Serialized] internal ControlledTransform? target;

    protected override void OnReset() => target = Get<ControlledTransform>();
    protected override void Apply(float value) => target!.LocalScale = Vector3.One * (min + value * (max - min));
}
