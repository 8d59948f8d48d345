using Engine;

/// <summary>A copy of a source from the pool that sounds once, whatever becomes of the source, and returns by itself.</summary>
public sealed class PlayOnceAudioSource : Component, IPoolable
{
    private AudioSource? cachedAudioSource;
    private bool isPlaying;

    /// <summary>Who wants to know when it has ended.</summary>
    internal ControlledAudioSource? Sender { get; set; }

    private AudioSource CachedAudioSource => cachedAudioSource ??= Get<AudioSource>() ?? Object.Add<AudioSource>();

    public void SetSettings(AudioSource source)
    {
        AudioUtility.CloneAudioSource(source, CachedAudioSource);

        // A loop would never come back, and the next use must not begin with this sound.
        CachedAudioSource.Loop = CachedAudioSource.PlayOnCreation = false;
        CachedAudioSource.SamplePosition = 0;
    }

    public void Play()
    {
        CachedAudioSource.Play();
        isPlaying = true;
    }

    /// <summary>Back to the pool.</summary>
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

    // Freed or destroyed: either way nothing is heard any more.
    protected override void OnDisabled()
    {
        var sender = Sender;
        Sender = null;
        sender?.OneShotEnded(this);
    }
}
