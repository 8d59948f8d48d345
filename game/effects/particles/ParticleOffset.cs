using Engine;

/// <summary>Draws a system's particles beside where they are.</summary>
public sealed class ParticleOffset : Component
{
    public Vector3 offset;

    protected override void OnStart() => Get<ParticleSystem>()?.Renderer.Pivot = offset;
}
