using System;
using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The connection to the graphics card through the current window. Without a window, nothing is drawn.</summary>
internal static class Graphics
{
    private static readonly ConcurrentQueue<GraphicsHandle.Remains> Discarded = new();
    private static GameWindow? window;
    private static GL? gl;

    /// <summary>Whether there is a window to draw in.</summary>
    public static bool IsOpen => gl is not null;

    public static GL Gl => gl ?? throw new InvalidOperationException("Nothing can be rendered, because the game has no window.");

    /// <summary>Increases with each new window. Objects on the graphics card belong to a single window.</summary>
    public static int Generation { get; private set; }

    /// <summary>
    /// Starts using a new window, and deletes objects on the graphics card that are no longer needed. Returns false without a window.
    /// </summary>
    public static bool Open(GameWindow? newWindow)
    {
        if (!ReferenceEquals(newWindow, window))
        {
            window = newWindow;
            Generation++;
            gl = newWindow is null ? null : GL.GetApi(newWindow.FindFunction);
            if (gl is not null) DrawState.Begin(gl);
        }

        while (Discarded.TryDequeue(out var remains))
            if (gl is not null && remains.Generation == Generation) remains.Delete(gl);
        return gl is not null;
    }

    /// <summary>
    /// Makes the graphics card available outside the normal drawing phase, for reading textures back and for drawing single images. Returns
    /// false without a window.
    /// </summary>
    public static bool Open() => Open(GameLoop.Host.Window);

    /// <summary>Queues an object on the graphics card for deletion at the next frame, from any thread.</summary>
    public static void Discard(GraphicsHandle.Remains remains) => Discarded.Enqueue(remains);
}
