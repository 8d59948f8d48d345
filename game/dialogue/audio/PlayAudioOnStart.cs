using Engine;

/// <summary>Plays an audio source when the scene starts, or after a pause.</summary>
public sealed class PlayAudioOnStart : Component
{
    /// <summary>If null, the audio source on this object is used.</summary>
    public ControlledAudioSource? audioSource;

    protected override void OnReset() => FindSource();
    protected override void OnCreated() => FindSource();

    protected override void OnStart()
    {
        if (TimeManager.IsPaused) TimeManager.PauseStateChanged += PlayAfterPause;
        else audioSource.OrNull()?.Play();
    }

    private void PlayAfterPause(bool isPaused)
    {
        TimeManager.PauseStateChanged -= PlayAfterPause;
        audioSource.OrNull()?.Play();
    }

    private void FindSource()
    {
        if (!audioSource.Exists()) audioSource = Get<ControlledAudioSource>();
    }
}
