namespace Engine;

/// <summary>A scene on its way. Progress rests at exactly 0.9 while activation is held back.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(string name, SceneLoadMode mode)
    {
        Name = name;
        Mode = mode;
    }

    public string Name { get; }
    public SceneLoadMode Mode { get; }
    public float Progress { get; internal set; }

    /// <summary>Whether the scene may open as soon as it is read; can be set at any time.</summary>
    public bool AllowActivation { get; set; } = true;

    public bool IsDone { get; internal set; }

    /// <summary>True when there is no such scene or it could not be read; the load is done then, too.</summary>
    public bool Failed { get; internal set; }
}
