using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What one canvas shows, ready to be drawn: quads of four corners each (bottom left, top left, top right, bottom right),
/// back to front, and the runs to draw them in. The corners are places in the world, which for an overlay canvas are screen pixels.
/// </summary>
internal sealed class CanvasBatch
{
    private readonly List<CanvasVertex> vertices = [];
    private readonly List<CanvasDraw> draws = [];

    public ReadOnlySpan<CanvasVertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    public ReadOnlySpan<CanvasDraw> Draws => CollectionsMarshal.AsSpan(draws);

    /// <summary>Rises whenever the content is another: only then do the corners go to the graphics card again.</summary>
    public int Version { get; private set; }

    /// <summary>The copy on the graphics card, and which content it holds.</summary>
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
