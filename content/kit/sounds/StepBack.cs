using Engine;

namespace Vimbrel.Content;

/// <summary>While a voice is heard, everything else is a little softer.</summary>
public sealed class StepBack : Component
{
    public ControlledAudioSource voice = null!;
    public AudioMixerSnapshotState calm = null!;
    public AudioMixerSnapshotState fight = null!;

    private bool isHeard;

    protected override void OnFrame()
    {
        if (voice.IsPlaying == isHeard || DeprecatedAudioManager.Instance is not { } sound) return;
        isHeard = !isHeard;
        foreach (var request in (System.ReadOnlySpan<AudioMixerSnapshotState>)[calm, fight])
        {
            if (isHeard) sound.AddAudioMixerSnapshotState(request);
            else sound.RemoveAudioMixerSnapshotState(request);
        }
    }

    protected override void OnDisabled()
    {
        if (!isHeard || !DeprecatedAudioManager.HasInstance) return;
        isHeard = false;
        DeprecatedAudioManager.Instance!.RemoveAudioMixerSnapshotState(calm);
        DeprecatedAudioManager.Instance!.RemoveAudioMixerSnapshotState(fight);
    }
}
