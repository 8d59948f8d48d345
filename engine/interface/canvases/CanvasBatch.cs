using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A canvas's geometry, ready for drawing: quads (bottom left, top left, top right, bottom right) from back to front, and their draw calls.
/// The corners are in world space, which for an overlay canvas means screen pixels.
/// </summary>
internal sealed class CanvasBatch
{
    private readonly List<CanvasVertex> vertices = [];
    private readonly List<CanvasDraw> draws = [];

    public ReadOnlySpan<CanvasVertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    public ReadOnlySpan<CanvasDraw> Draws => CollectionsMarshal.AsSpan(draws);

    /// <summary>
    /// Number of changes of the content. The vertices are uploaded to the graphics card again only if this number has increased.
    /// </summary>
    public int Version { get; private set; }

    /// <summary>The vertices on the graphics card.</summary>
    public QuadBuffer Buffer { get; } = new();

    public int UploadedVersion { get; set; } = -1;

    public void Clear()
    {
        vertices.Clear();
        draws.Clear();
        Version++;
    }

    public void Add(Material? material, Texture? texture, ReadOnlySpan<CanvasVertex> quad)
    {
        var index = vertices.Count / 4;
        vertices.AddRange(quad);
        if (draws.Count > 0)
        {
            var last = draws[^1];
            if (ReferenceEquals(last.Material, material) && ReferenceEquals(last.Texture, texture))
            {
                draws[^1] = last with { QuadCount = last.QuadCount + 1 };
                return;
            }
        }

        draws.Add(new CanvasDraw(material, texture, index, 1));
    }
}
