using System;
using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The connection to the graphics card through the present window; without one nothing is drawn.</summary>
internal static class Graphics
{
    private static readonly ConcurrentQueue<GraphicsHandle.Remains> Discarded = new();
    private static GameWindow? window;
    private static GL? gl;

    /// <summary>True where there are pixels to draw.</summary>
    public static bool IsOpen => gl is not null;

    public static GL Gl => gl ?? throw new InvalidOperationException("There is no window to draw in.");

    /// <summary>Counts the windows: what lies on the card belongs to one of them.</summary>
    public static int Generation { get; private set; }

    /// <summary>Connects to the window, if it is another one than before, and frees what nobody needs any more.</summary>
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

    /// <summary>Connects at any moment of the frame, for textures that are read back and pictures drawn at once.</summary>
    public static bool Open() => Open(GameLoop.Host.Window);

    /// <summary>Called from any thread; the card is tidied up at the next frame.</summary>
    public static void Discard(GraphicsHandle.Remains remains) => Discarded.Enqueue(remains);
}
