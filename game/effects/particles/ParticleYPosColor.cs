using Engine;

/// <summary>Tells the shader by the red of its particles how high they started: 0 is 50 below the ground.</summary>
public sealed class ParticleYPosColor : Component
{
    protected override void OnStart() => Get<ParticleSystem>()?.StartColor = new Color((Transform.Position.y + 50f) * 0.01f, 0f, 0f);
}
