namespace Vimbrel.Content;

/// <summary>Situations for which the mixer has snapshots: one outside and one during a fight.</summary>
public enum Moment
{
    /// <summary>The hero walks or fights.</summary>
    Play,

    /// <summary>A character speaks.</summary>
    Speech,

    /// <summary>The hero finds a picture, or a tower clock strikes.</summary>
    Chime,

    /// <summary>The item wheel, the menu or a picture of the album covers the level.</summary>
    Still,

    LastHeart,

    /// <summary>A wave of darkness comes while the hero has no shelter.</summary>
    DarkWave,
}
