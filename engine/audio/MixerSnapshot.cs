using System.Collections.Generic;

namespace Engine;

/// <summary>A set of volumes for all groups of a mixer, to which the mixer can change.</summary>
public sealed class MixerSnapshot : DataAsset
{
    public AudioMixer? mixer;

    /// <summary>Volume in decibels for each group, in the mixer's order. Missing values count as 0 dB.</summary>
    public List<float> decibels = [];

    /// <summary>Changes the mixer's volumes linearly to those of this snapshot. The duration is measured by the audio clock.</summary>
    public void TransitionTo(float seconds) => mixer?.TransitionTo(this, seconds);
}
