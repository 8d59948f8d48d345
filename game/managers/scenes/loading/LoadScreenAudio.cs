using Engine;

/// <summary>The music of the world to which one goes, for as long as the map is there.</summary>
public sealed class LoadScreenAudio : Component
{
    public AudioMixerSnapshotState? loadScreenAudioSnapshot;

    /// <summary>One clip for each world, by its number.</summary>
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
