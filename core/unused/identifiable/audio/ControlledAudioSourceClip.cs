/*
 * Plays, stops and queries either a whole audio source or one clip of it, depending on the index.
 * The index is stored one higher than the source's own clip index, so 3 means ClipIndex 2, and 0
 * or less leaves the choice to the source. Without an existing source, playing does nothing and
 * the queries return false or null.
 */
using System;
using System.Text;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Refers to one clip of an audio source. Index 0 lets the source choose the clip; 1 is its first clip.</summary>
[Serializable]
public sealed class ControlledAudioSourceClip : IErrorCheck
{
    public ControlledAudioSource? controlledAudioSource;
    public int index;

    public bool UseClip => index > 0;
    public int ClipIndex => index - 1;
    public string? ClipName => UseClip && HasClip ? controlledAudioSource![ClipIndex]?.Name : null;
    public bool IsPlaying =>
        controlledAudioSource.Exists() && (UseClip ? controlledAudioSource.IsPlayingClip(ClipIndex) : controlledAudioSource.IsPlaying);

    /// <summary>
    /// With index 0 this tests ClipIndex -1, so callers check UseClip first.
    /// </summary>
    private bool HasClip => controlledAudioSource.Exists() && controlledAudioSource.IsInRange(ClipIndex);

    public void Play()
    {
        if (!controlledAudioSource.Exists()) return;
        if (!UseClip) controlledAudioSource.Play();
        else if (HasClip) controlledAudioSource.Play(ClipIndex);
        else EngineLog.Error($"Cannot play index {ClipIndex} of {controlledAudioSource.Name}.", controlledAudioSource);
    }

    public bool Stop()
    {
        if (!controlledAudioSource.Exists()) return false;
        // Stops the source as a whole, whichever clip is selected.
        controlledAudioSource.Stop();
        return true;
    }

    public StringBuilder? ErrorCheck(StringBuilder? builder)
    {
        builder = builder.AddToBuilder(controlledAudioSource);
        return UseClip && !HasClip ? builder.AddToBuilderFormat("Invalid clip is selected") : builder;
    }
}
