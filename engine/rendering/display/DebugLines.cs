using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>Draws lines in the level for debugging. Disabled by default, because the game code adds lines all the time.</summary>
public static class DebugLines
{
    /// <summary>Maximum number of lines. Further lines are ignored.</summary>
    private const int Most = 10_000;

    private static readonly StreamBuffer Stream = new();
    private static (StreamVertex Start, StreamVertex End, float Until)[] lines = [];
    private static Material? material;
    private static int count;

    static DebugLines() => CleanStart.Register(() =>
    {
        Enabled = false;
        count = 0;
        material = null;
    });

    public static bool Enabled { get; set; }

    /// <summary>Whether lines are displayed and their maximum number isn't reached yet.</summary>
    public static bool HasRoom => Enabled && count < Most;

    /// <summary>The displayed lines.</summary>
    internal static IEnumerable<(Vector3 Start, Vector3 End)> Shown =>
        lines.Take(count).Select(static line => (line.Start.Position, line.End.Position));

    /// <summary>Displays a line for some seconds; 0 for one frame.</summary>
    public static void Draw(Vector3 start, Vector3 end, Color color, float seconds = 0f)
    {
        if (!HasRoom) return;
        if (count == lines.Length) Array.Resize(ref lines, Math.Max(256, count * 2));
        lines[count++] = (new StreamVertex(start, default, color), new StreamVertex(end, default, color), Time.Now + seconds);
    }

    internal static void DrawAll()
    {
        if (count == 0) return;
        Stream.Clear();
        var vertices = Stream.Add(count * 2);
        for (var i = 0; i < count; i++) (vertices[i * 2], vertices[i * 2 + 1]) = (lines[i].Start, lines[i].End);
        Stream.Upload();
        Painter.DrawLines(Stream, material ??= new Material("Hidden/Line"));
    }

    /// <summary>Removes expired lines.</summary>
    internal static void EndFrame()
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
            if (lines[i].Until > Time.Now) lines[kept++] = lines[i];
        count = kept;
    }
}
