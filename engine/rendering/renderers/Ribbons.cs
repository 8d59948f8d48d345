using System;

namespace Engine;

/// <summary>Builds bands of quads for lines, trails and ribbons.</summary>
internal static class Ribbons
{
    /// <summary>Adds a quad between each pair of consecutive edges.</summary>
    public static void Add(DrawList list, Renderer renderer, ReadOnlySpan<RibbonEdge> edges)
    {
        if (edges.Length < 2) return;
        var vertices = list.AddQuads(renderer, edges.Length - 1, (edges[0].Low + edges[^1].High) * 0.5f);
        for (var i = 0; i + 1 < edges.Length; i++)
        {
            ref readonly var from = ref edges[i];
            ref readonly var to = ref edges[i + 1];
            var quad = vertices.Slice(i * 4, 4);
            quad[0] = new StreamVertex(from.Low, new Vector2(from.Along, 0f), from.Color);
            quad[1] = new StreamVertex(from.High, new Vector2(from.Along, 1f), from.Color);
            quad[2] = new StreamVertex(to.High, new Vector2(to.Along, 1f), to.Color);
            quad[3] = new StreamVertex(to.Low, new Vector2(to.Along, 0f), to.Color);
        }
    }

    /// <summary>Returns a vector across a band, half its width long, so that it faces the camera.</summary>
    public static Vector3 Across(Vector3 way, Vector3 toEye, float width)
    {
        var across = Vector3.Cross(toEye, way);
        var length = across.Length;
        return length > 0f ? across * (width * 0.5f / length) : default;
    }
}
