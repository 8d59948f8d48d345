namespace Engine;

/// <summary>A branch of a mixer: everything that plays through it, or through a group below it, shares its volume.</summary>
public sealed class MixerGroup : DataAsset
{
    public AudioMixer? mixer;
    public MixerGroup? parent;

    /// <summary>The group's volume on the mixing thread.</summary>
    internal GroupLevel? Level => mixer?.LevelOf(this);
}
