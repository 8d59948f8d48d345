/// <summary>The parts of a save that belong to no level. A level's part goes by its <see cref="SceneIdentifier"/>.</summary>
public enum SaveChunkId : sbyte
{
    /// <summary>What the hero has and knows, wherever he is.</summary>
    Global = -1,

    Collectibles = -2,

    // Both parts as they were when the level began, for a restart.
    RestartGlobal = -3,
    RestartScene = -4,
}
