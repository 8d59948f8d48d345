using Engine;

/// <summary>Plays a source as the scene begins, or as soon as the game runs.</summary>
public sealed class PlayAudioOnStart : Component
{
    /// <summary>The one on this object when left empty.</summary>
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
