using System.Collections.Generic;

namespace Engine;

/// <summary>The video stream or a sound track of an AVI file.</summary>
internal sealed class AviStream
{
    private readonly List<(long Start, int Size)> chunks = [];

    public double Rate { get; set; }
    public int Width { get; set; }
    public int Height { get; set; }
    public uint Compression { get; set; }

    /// <summary>The format data of a sound track; null for video.</summary>
    public byte[]? Sound { get; set; }

    public IReadOnlyList<(long Start, int Size)> Chunks => chunks;

    /// <summary>Adds a chunk. An empty video chunk repeats the previous frame.</summary>
    public void Add(long start, int size)
    {
        if (size > 0) chunks.Add((start, size));
        else if (Sound is null && chunks.Count > 0) chunks.Add(chunks[^1]);
    }
}
