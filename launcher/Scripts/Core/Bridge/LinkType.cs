namespace Quenby.Launcher;

public enum LinkType
{
    /// <summary>Opened outside of the game.</summary>
    Browser = 0,

    /// <summary>A film that the launcher plays itself.</summary>
    EmbeddedVideo = 1,
}
