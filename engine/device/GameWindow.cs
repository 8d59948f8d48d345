using System;

namespace Engine;

/// <summary>A window with a current OpenGL 3.3 context.</summary>
public abstract class GameWindow : IDisposable
{
    /// <summary>The size of the drawable area in pixels.</summary>
    public abstract Vector2Int Size { get; }

    /// <summary>Where the drawing code finds its OpenGL functions.</summary>
    public abstract nint FindFunction(string name);

    /// <summary>Shows what has been drawn.</summary>
    public abstract void Present();

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
