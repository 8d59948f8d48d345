using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Collects an image's quads, and uploads them all at once.</summary>
internal sealed class StreamBuffer
{
    private readonly QuadBuffer buffer = new();
    private StreamVertex[] vertices = new StreamVertex[4096];

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    /// <summary>Reserves space for vertices. The caller must fill the returned span immediately.</summary>
    public Span<StreamVertex> Add(int count)
    {
        if (Count + count > vertices.Length) Array.Resize(ref vertices, Math.Max(vertices.Length * 2, Count + count));
        Count += count;
        return vertices.AsSpan(Count - count, count);
    }

    public void Upload()
    {
        if (Count > 0) buffer.Upload<StreamVertex>(vertices.AsSpan(0, Count), BufferUsageARB.StreamDraw);
    }

    public void DrawQuads(int firstVertex, int vertexCount) => buffer.DrawQuads(firstVertex / 4, vertexCount / 4);

    public void DrawLines() => buffer.DrawLines(Count);
}
