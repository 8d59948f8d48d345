using System.Collections.Generic;

namespace Engine;

/// <summary>A set of volumes for all groups of a mixer.</summary>
public sealed class MixerSnapshot : DataAsset
{
    public AudioMixer? mixer;

    /// <summary>Decibels for each group, in the mixer's order. Missing values count as 0.</summary>
    public List<float> decibels = [];

    /// <summary>Changes the mixer's volumes linearly to those of this snapshot. The duration is measured by the audio clock.</summary>
    public void TransitionTo(float seconds) => mixer?.TransitionTo(this, seconds);
}
