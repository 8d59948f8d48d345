using Engine;

/// <summary>
/// Passes the object's height to the particle shader as the red value of the particles' start colour: 0 at a height of -50, 1 at a height
/// of 50.
/// </summary>
public sealed class ParticleYPosColor : Component
{
    protected override void OnStart() => Get<ParticleSystem>()?.StartColor = new Color((Transform.Position.y + 50f) * 0.01f, 0f, 0f);
}
