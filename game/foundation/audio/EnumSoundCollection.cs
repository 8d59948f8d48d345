using System;

/// <summary>What is heard on one kind of ground.</summary>
[Serializable]
public sealed class EnumSoundCollection
{
    public SubstanceType substanceType;
    public ControlledAudioSource? audioSource;
}
