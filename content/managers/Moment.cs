namespace Vimbrel.Content;

/// <summary>
/// Situations in which the sound is mixed differently. For each of them, the mixer has one snapshot for fights and one for all other times.
/// </summary>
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
