using Engine;

/// <summary>Draws the particles of a system at an offset from their actual positions.</summary>
public sealed class ParticleOffset : Component
{
    public Vector3 offset;

    protected override void OnStart() => Get<ParticleSystem>()?.Renderer.Pivot = offset;
}
