using Engine;

/// <summary>Plays the music of the target world while the map is shown.</summary>
public sealed class LoadScreenAudio : Component
{
    public AudioMixerSnapshotState? loadScreenAudioSnapshot;

    /// <summary>Plays the music of the target world. Has one clip for each world, in the order of their numeric values.</summary>
    public ControlledAudioSource? backgroundAudio;

    public TInterpolator? backgroundAudioInterpolator;
    public ControlledAudioSource? ambientAudio;

    protected override void OnStart()
    {
        AudioListenerManager.EnsureExistence();
        ambientAudio.OrNull()?.Play();
        SceneManager.OnStateChanged += HandleSceneStateChanged;
        HandleSceneStateChanged(SceneManager.State);
    }

    private void HandleSceneStateChanged(SceneManager.SceneState state)
    {
        if (state == SceneManager.SceneState.TargetSceneStart)
        {
            backgroundAudioInterpolator.OrNull()?.SetTarget(0f);
            DeprecatedAudioManager.Instance?.RemoveAudioMixerSnapshotState(loadScreenAudioSnapshot.OrNull());
        }
        else if (state == SceneManager.SceneState.IntermediateSceneLoad)
        {
            backgroundAudio.OrNull()?.Play((int)SceneManager.CurrentSceneTransition!.To.ToWorld());
            backgroundAudioInterpolator.OrNull()?.SetT(1f);
            if (loadScreenAudioSnapshot.Exists()) DeprecatedAudioManager.Instance?.AddAudioMixerSnapshotState(loadScreenAudioSnapshot);
        }
    }
}
