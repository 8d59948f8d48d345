using Engine;

/// <summary>Plays a sound when particles appear, and another one when they disappear. Each plays at most once per frame.</summary>
public sealed class AudioOnParticleBirthDeath : Component
{
    public ParticleSystem particleSystem = null!;
    public AudioSource? audioOnBirth;
    public AudioSource? audioOnDeath;
    public float rndPitchMin = 1f;
    public float rndPitchMax = 1f;

    private int numberOfParticles;

    protected override void OnFrame()
    {
        if (!particleSystem.Exists()) return;
        var count = particleSystem.ParticleCount;
        if (count > numberOfParticles) Play(audioOnBirth);
        if (count < numberOfParticles) Play(audioOnDeath);
        numberOfParticles = count;
    }

    private void Play(AudioSource? source)
    {
        if (!source.Exists()) return;
        source.Pitch = SharedRandom.Sounds.Range(rndPitchMin, rndPitchMax);
        source.Play();
    }
}
