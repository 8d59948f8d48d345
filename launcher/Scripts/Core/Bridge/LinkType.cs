namespace Quenby.Launcher;

public enum LinkType
{
    /// <summary>A link that is opened outside of the game.</summary>
    Browser = 0,

    /// <summary>A video that is played in the launcher.</summary>
    EmbeddedVideo = 1,
}
