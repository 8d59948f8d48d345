using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine;

namespace Vimbrel.Benchmarks;

/// <summary>
/// Wraps a window and counts what is sent to the graphics card. Works with any build of the game, however busy the machine is.
/// </summary>
internal sealed unsafe class CountingWindow(GameWindow inner) : GameWindow
{
    private static readonly Dictionary<string, nint> Real = [];

    /// <summary>Numbers of drawn triangles, render target switches, and bytes uploaded to buffers and textures.</summary>
    public static long Triangles, Passes, Bytes;

    public bool IsShut { get; set; }
    public override bool IsSeen => !IsShut;
    public override Vector2Int Size => inner.Size;
    public override string GraphicsDevice => inner.GraphicsDevice;

    public override nint FindFunction(string name)
    {
        var real = Real[name] = inner.FindFunction(name);
        return real == 0 ? 0 : name switch
        {
            "glDrawElements" => (nint)(delegate* unmanaged<uint, int, uint, nint, void>)&DrawElements,
            "glDrawElementsInstanced" => (nint)(delegate* unmanaged<uint, int, uint, nint, int, void>)&DrawElementsInstanced,
            "glDrawElementsBaseVertex" => (nint)(delegate* unmanaged<uint, int, uint, nint, int, void>)&DrawElementsBaseVertex,
            "glMultiDrawElements" => (nint)(delegate* unmanaged<uint, int*, uint, nint*, int, void>)&MultiDrawElements,
            "glDrawArrays" => (nint)(delegate* unmanaged<uint, int, int, void>)&DrawArrays,
            "glBindFramebuffer" => (nint)(delegate* unmanaged<uint, uint, void>)&BindFramebuffer,
            "glBufferData" => (nint)(delegate* unmanaged<uint, nint, nint, uint, void>)&BufferData,
            "glBufferSubData" => (nint)(delegate* unmanaged<uint, nint, nint, nint, void>)&BufferSubData,
            "glTexSubImage2D" => (nint)(delegate* unmanaged<uint, int, int, int, int, int, uint, uint, nint, void>)&TexSubImage2D,
            _ => real,
        };
    }

    /// <summary>Waits until the graphics card has finished drawing.</summary>
    public void Finish() => ((delegate* unmanaged<void>)inner.FindFunction("glFinish"))();

    public override void Present() => inner.Present();

    public override void Dispose()
    {
        inner.Dispose();
        base.Dispose();
    }

    [UnmanagedCallersOnly]
    private static void DrawElements(uint mode, int count, uint type, nint indices)
    {
        Triangles += count / 3;
        ((delegate* unmanaged<uint, int, uint, nint, void>)Real["glDrawElements"])(mode, count, type, indices);
    }

    [UnmanagedCallersOnly]
    private static void DrawElementsInstanced(uint mode, int count, uint type, nint indices, int instances)
    {
        Triangles += count / 3 * (long)instances;
        ((delegate* unmanaged<uint, int, uint, nint, int, void>)Real["glDrawElementsInstanced"])(mode, count, type, indices, instances);
    }

    [UnmanagedCallersOnly]
    private static void DrawElementsBaseVertex(uint mode, int count, uint type, nint indices, int first)
    {
        Triangles += count / 3;
        ((delegate* unmanaged<uint, int, uint, nint, int, void>)Real["glDrawElementsBaseVertex"])(mode, count, type, indices, first);
    }

    [UnmanagedCallersOnly]
    private static void MultiDrawElements(uint mode, int* counts, uint type, nint* indices, int number)
    {
        for (var i = 0; i < number; i++) Triangles += counts[i] / 3;
        ((delegate* unmanaged<uint, int*, uint, nint*, int, void>)Real["glMultiDrawElements"])(mode, counts, type, indices, number);
    }

    [UnmanagedCallersOnly]
    private static void DrawArrays(uint mode, int first, int count)
    {
        Triangles += count / 3;
        ((delegate* unmanaged<uint, int, int, void>)Real["glDrawArrays"])(mode, first, count);
    }

    [UnmanagedCallersOnly]
    private static void BindFramebuffer(uint target, uint framebuffer)
    {
        Passes++;
        ((delegate* unmanaged<uint, uint, void>)Real["glBindFramebuffer"])(target, framebuffer);
    }

    [UnmanagedCallersOnly]
    private static void BufferData(uint target, nint size, nint data, uint usage)
    {
        if (data != 0) Bytes += size;
        ((delegate* unmanaged<uint, nint, nint, uint, void>)Real["glBufferData"])(target, size, data, usage);
    }

    [UnmanagedCallersOnly]
    private static void BufferSubData(uint target, nint offset, nint size, nint data)
    {
        Bytes += size;
        ((delegate* unmanaged<uint, nint, nint, nint, void>)Real["glBufferSubData"])(target, offset, size, data);
    }

    [UnmanagedCallersOnly]
    private static void TexSubImage2D(uint target, int level, int x, int y, int width, int height, uint format, uint type, nint texels)
    {
        // Assumes four bytes per texel, as in almost all textures.
        Bytes += width * (long)height * 4;
        ((delegate* unmanaged<uint, int, int, int, int, int, uint, uint, nint, void>)Real["glTexSubImage2D"])(
            target, level, x, y, width, height, format, type, texels);
    }
}
