using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Base class of components that change the sound mix while a certain condition is met, for example while a voice is speaking.
/// </summary>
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

    /// <summary>Called at the end of the special moment for which this component has requested another mixer setting.</summary>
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
