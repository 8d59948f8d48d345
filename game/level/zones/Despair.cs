using Engine;

/// <summary>A ball that draws the hero in, with a sound and particles of its own.</summary>
public sealed class Despair : PushSphere
{
    public ControlledAudioSource? ambienceAudio;
    public ParticleSystemPingable[] particles = [];

    /// <summary>It goes on while nobody is near: one hears it from afar.</summary>
    public override bool Triggered
    {
        get => base.Triggered;
        set => StoreTriggered(value);
    }

    public override bool Active
    {
        get => base.Active;
        set
        {
            base.Active = value;
            if (ambienceAudio.Exists())
            {
                if (value)
                {
                    ambienceAudio.Play();
                    ambienceAudio.SampleTime = SharedRandom.Range(0f, ambienceAudio.ClipLength);
                }
                else
                {
                    ambienceAudio.Stop();
                }
            }

            foreach (var system in particles)
                if (system.Exists()) system.SetParticleSystemActive(value, system.forceTurnOn, system.forceTurnOff);
        }
    }
}
