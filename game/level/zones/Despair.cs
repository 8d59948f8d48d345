using Engine;

/// <summary>A sphere that pulls the hero in, with its own sound and particles.</summary>
public sealed class Despair : PushSphere
{
    public ControlledAudioSource? ambienceAudio;
    public ParticleSystemPingable[] particles = [];

    /// <summary>
    /// Whether the hero is inside. Other zones are disabled while he is outside, but this one can be heard from far away, so it stays
    /// enabled.
    /// </summary>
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
                    ambienceAudio.SampleTime = SharedRandom.Sounds.Range(0f, ambienceAudio.ClipLength);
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
