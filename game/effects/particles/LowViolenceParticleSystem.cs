using Engine;

/// <summary>Gives blood another colour if the player has chosen reduced violence.</summary>
public sealed class LowViolenceParticleSystem : Component
{
    public ParticleSystem? particleSystem;
    public Gradient? lowViolenceGradient;

    protected override void OnStart()
    {
        if (!SaveManager.Configuration.LowViolence) return;
        var system = particleSystem.Exists() ? particleSystem : Get<ParticleSystem>();
        system?.ColorOverLifetime = lowViolenceGradient;
    }

    protected override void OnReset() => particleSystem = Get<ParticleSystem>();
}
