/// <summary>
/// Chunks of a save that don't belong to a level. The chunk of a level is identified by its <see cref="SceneIdentifier"/>.
/// </summary>
public enum SaveChunkId : sbyte
{
    /// <summary>The player's overall progress, which doesn't depend on the level.</summary>
    Global = -1,

    Collectibles = -2,

    // The following two chunks are copies of the global chunk and the level's chunk from the beginning of the level, for a restart.
    RestartGlobal = -3,
    RestartScene = -4,
}
