namespace Engine;

/// <summary>A source of scenes, such as an open bundle. Sources are searched in the order in which they were added.</summary>
internal interface ISceneSource
{
    /// <summary>Returns the content of a scene without reading it yet, or null if this source doesn't contain the scene.</summary>
    ISceneContent? FindScene(string name);
}
