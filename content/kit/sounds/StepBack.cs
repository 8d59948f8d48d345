using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Base class of components that request a mixer setting during a special moment.</summary>
public abstract class StepBack : Component
{
    public AudioMixerSnapshotState calm = null!;
    public AudioMixerSnapshotState fight = null!;

    private bool isAsking;

    protected abstract bool Lasts { get; }

    protected override void OnFrame()
    {
        if (Lasts == isAsking || DeprecatedAudioManager.Instance is not { } sound) return;
        isAsking = !isAsking;
        foreach (var request in (ReadOnlySpan<AudioMixerSnapshotState>)[calm, fight])
        {
            if (isAsking) sound.AddAudioMixerSnapshotState(request);
            else sound.RemoveAudioMixerSnapshotState(request);
        }

        if (!isAsking) OnOver();
    }

    /// <summary>Called when the special moment for which the mixer setting was requested has ended.</summary>
    protected virtual void OnOver()
    {
    }

    protected override void OnDisabled()
    {
        if (!isAsking || !DeprecatedAudioManager.HasInstance) return;
        isAsking = false;
        DeprecatedAudioManager.Instance!.RemoveAudioMixerSnapshotState(calm);
        DeprecatedAudioManager.Instance!.RemoveAudioMixerSnapshotState(fight);
    }
}
