namespace Engine;

/// <summary>A source of scenes, such as an open bundle. Sources are searched in the order in which they were added.</summary>
internal interface ISceneSource
{
    /// <summary>Returns a scene's content, not read yet, or null if this source doesn't contain it.</summary>
    ISceneContent? FindScene(string name);
}
