using Engine;

/// <summary>
/// The sounds of the pause menu: for opening, closing and while it is open. The menu also changes the settings of the audio mixer.
/// </summary>
public sealed class MenuAudio : Component
{
    public ControlledAudioSource? openSound;
    public ControlledAudioSource? closeSound;
    public ControlledAudioSource? ambientLoop;
    public AudioMixerSnapshotState? openMenuDefaultSnapshotState;
    public AudioMixerSnapshotState? openMenuActionSnapshotState;

    public enum SnapshotState
    {
        None = 0,
        Open = 1,
        Close = 2,
        CloseSilent = 3,
    }

    public void UpdateAudioSnapshot(SnapshotState state)
    {
        switch (state)
        {
            case SnapshotState.Open:
                openSound.OrNull()?.Play();
                ambientLoop.OrNull()?.Play(0);
                var mood = CombatManager.InCombat ? openMenuActionSnapshotState : openMenuDefaultSnapshotState;
                DeprecatedAudioManager.Instance?.AddAudioMixerSnapshotState(mood.OrNull());
                break;
            case SnapshotState.Close:
                closeSound.OrNull()?.Play();
                goto case SnapshotState.CloseSilent;
            case SnapshotState.CloseSilent:
                RemoveOpenSnapshots();
                ambientLoop.OrNull()?.Stop();
                break;
        }
    }

    public void RemoveOpenSnapshots()
    {
        if (!DeprecatedAudioManager.HasInstance) return;
        DeprecatedAudioManager.Instance!.RemoveAudioMixerSnapshotState(openMenuDefaultSnapshotState.OrNull());
        DeprecatedAudioManager.Instance!.RemoveAudioMixerSnapshotState(openMenuActionSnapshotState.OrNull());
    }
}
