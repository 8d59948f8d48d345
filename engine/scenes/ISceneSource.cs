namespace Engine;

/// <summary>Where scenes come from, such as an open bundle. Sources are asked in the order in which they were added.</summary>
internal interface ISceneSource
{
    /// <summary>The scene's content, still to be read; nothing when this source has no such scene.</summary>
    ISceneContent? FindScene(string name);
}
