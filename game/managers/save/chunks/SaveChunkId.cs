/// <summary>
/// Chunks of a save that don't belong to a level. The chunk of a level is identified by its <see cref="SceneIdentifier"/>.
/// </summary>
public enum SaveChunkId : sbyte
{
    /// <summary>The player's overall progress, which doesn't depend on the level.</summary>
    Global = -1,

    Collectibles = -2,

    // The following two chunks serve to restart the level. They are copies of the global chunk and of the level's chunk from the beginning
    // of the level.
    RestartGlobal = -3,
    RestartScene = -4,
}
