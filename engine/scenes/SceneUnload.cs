namespace Engine;

/// <summary>A scene that is being unloaded.</summary>
public sealed class SceneUnload
{
    internal SceneUnload(Scene scene) => Scene = scene;

    public Scene Scene { get; }
    public bool IsDone { get; internal set; }
}
