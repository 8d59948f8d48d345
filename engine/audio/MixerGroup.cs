namespace Engine;

/// <summary>A group of an audio mixer. Its volume applies to all sources that play through this group or its children.</summary>
public sealed class MixerGroup : DataAsset
{
    public AudioMixer? mixer;
    public MixerGroup? parent;

    /// <summary>The group's volume on the mixing thread.</summary>
    internal GroupLevel? Level => mixer?.LevelOf(this);
}
