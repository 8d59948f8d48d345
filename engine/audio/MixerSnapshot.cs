using System.Collections.Generic;

namespace Engine;

/// <summary>One setting of all volumes of a mixer, to which it can move.</summary>
public sealed class MixerSnapshot : DataAsset
{
    public AudioMixer? mixer;

    /// <summary>Decibels for each of the mixer's groups, in the mixer's order; a missing one counts as 0.</summary>
    public List<float> decibels = [];

    /// <summary>Moves the mixer's volumes here, on the audio clock, from where they stand.</summary>
    public void TransitionTo(float seconds) => mixer?.TransitionTo(this, seconds);
}
