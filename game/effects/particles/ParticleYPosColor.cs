using Engine;

/// <summary>Passes the start height of its particles to the shader as their red value. 0 stands for a height of -50.</summary>
public sealed class ParticleYPosColor : Component
{
    protected override void OnStart() => Get<ParticleSystem>()?.StartColor = new Color((Transform.Position.y + 50f) * 0.01f, 0f, 0f);
}
