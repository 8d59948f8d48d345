using System;

/// <summary>The footstep sounds for one type of ground.</summary>
[Serializable]
public sealed class EnumSoundCollection
{
    public SubstanceType substanceType;
    public ControlledAudioSource? audioSource;
}
