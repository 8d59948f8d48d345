using Engine;

/// <summary>Pooled copy of an audio source that plays a clip once, independently of the original.</summary>
public sealed class PlayOnceAudioSource : Component, IPoolable
{
    private AudioSource? cachedAudioSource;
    private bool isPlaying;

    /// <summary>Notified when playback has ended.</summary>
    internal ControlledAudioSource? Sender { get; set; }

    private AudioSource CachedAudioSource => cachedAudioSource ??= Get<AudioSource>() ?? Object.Add<AudioSource>();

    public void SetSettings(AudioSource source)
    {
        AudioUtility.CloneAudioSource(source, CachedAudioSource);

        // A looping sound would never return to the pool, and a reused source must not start its old sound by itself.
        CachedAudioSource.Loop = CachedAudioSource.PlayOnCreation = false;
        CachedAudioSource.SamplePosition = 0;
    }

    public void Play()
    {
        CachedAudioSource.Play();
        isPlaying = true;
    }

    /// <summary>Stops playback and returns the object to the pool.</summary>
    public void Stop() => PoolManager.Free(this);

    public void Allocate() => isPlaying = false;

    public void Free()
    {
        isPlaying = false;
        CachedAudioSource.Stop();
    }

    protected override void OnFrame()
    {
        if (isPlaying && !CachedAudioSource.IsPlaying) Stop();
    }

    // Called both when the object returns to the pool and when it is destroyed.
    protected override void OnDisabled()
    {
        var sender = Sender;
        Sender = null;
        sender?.OneShotEnded(this);
    }
}
