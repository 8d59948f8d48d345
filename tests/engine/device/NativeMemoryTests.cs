using System;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class NativeMemoryTests
{
    /// <summary>
    /// The C library manages memory differently for a process's first thread, on which the game draws. Tests run on other threads, so this
    /// test starts its own process.
    /// </summary>
    [Fact]
    public void Rendering_reuses_native_memory_between_frames()
    {
        if (!OperatingSystem.IsLinux()) return;
        var start = new ProcessStartInfo("dotnet", [typeof(NativeMemoryTests).Assembly.Location]) { RedirectStandardOutput = true };
        using var program = Process.Start(start)!;
        var pages = long.Parse(program.StandardOutput.ReadToEnd(), CultureInfo.InvariantCulture);
        program.WaitForExit();
        // Usually almost none are new, but sometimes one frame needs 9000. If memory weren't reused, each of the five would.
        Assert.InRange(pages, 0, 20_000);
    }

    private static void Main()
    {
        using var game = new SteppedGame(new SdlWindow("Memory", new Vector2Int(64, 36)));
        game.Build(static () => (Stage.Camera(new Vector3(0f, 0f, -10f)), Stage.Box(Vector3.Zero, Vector3.One, Color.White, Lawn())));
        game.StepFrames(3);
        var before = FreshPages();
        game.StepFrames(5);
        Console.WriteLine(FreshPages() - before);
    }

    /// <summary>Creates a mesh that uses several megabytes of the driver's memory in each frame.</summary>
    private static Mesh Lawn()
    {
        const int side = 250;
        var corners = new Vector3[side * side];
        var triangles = new int[(side - 1) * (side - 1) * 6];
        for (var i = 0; i < corners.Length; i++) corners[i] = new Vector3(i % side, i / side) / side;
        var at = 0;
        for (var y = 0; y < side - 1; y++)
        {
            for (var x = 0; x < side - 1; x++)
            {
                var corner = y * side + x;
                foreach (var step in (ReadOnlySpan<int>)[0, side, 1, 1, side, side + 1]) triangles[at++] = corner + step;
            }
        }

        var lawn = new Mesh("Lawn") { Vertices = corners, Normals = Array.ConvertAll(corners, static _ => Vector3.Back) };
        lawn.SetTriangles(triangles);
        return lawn;
    }

    /// <summary>Returns the number of memory pages that this thread has received from the system.</summary>
    private static long FreshPages()
    {
        var told = File.ReadAllText("/proc/thread-self/stat");
        // The thread's name in brackets may contain spaces, so the values are counted from the closing bracket.
        return long.Parse(told[(told.LastIndexOf(')') + 2)..].Split(' ')[7], CultureInfo.InvariantCulture);
    }
}
