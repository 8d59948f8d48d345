using Engine;

/// <summary>Drifts at half its speed.</summary>
public sealed class ParallaxGlowBlob : ParallaxObject
{
    protected override void Move() => Transform.LocalPosition += direction * (Time.Delta * speed * 0.5f * Narrow);
}
