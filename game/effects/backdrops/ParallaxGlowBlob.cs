using Engine;

/// <summary>A glowing spot that drifts at half of the configured speed.</summary>
public sealed class ParallaxGlowBlob : ParallaxObject
{
    protected override void Move() => Transform.LocalPosition += direction * (Time.Delta * speed * 0.5f * Narrow);
}
