using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The boxes around each few triangles of a large mesh: a view or a shadow that reaches only a part of a wide floor sends only that part.
/// The content build has put neighbours side by side (<see cref="SortedTriangles"/>).
/// </summary>
internal sealed class MeshSections
{
    /// <summary>Triangles in one section.</summary>
    public const int Size = 256;

    private const int LeastTriangles = 4 * Size;

    /// <summary>Grass leans out of its box, in the wind and before the hero's feet.</summary>
    private const float Sway = 0.5f;

    private readonly List<(Bounds Box, int Start, int Count)> sections = [];

    private MeshSections(Mesh mesh)
    {
        foreach (var part in mesh.SubMeshes)
            for (var at = part.start; at < part.start + part.count; at += Size * 3)
                Add(mesh, at, Math.Min(Size * 3, part.start + part.count - at));
    }

    /// <summary>Small meshes are sent whole, and those that bend are never where their corners say.</summary>
    public static bool Suit(Mesh mesh) =>
        mesh.Triangles.Length >= LeastTriangles * 3 && mesh.BoneWeights.Length == 0 && mesh.BlendShapeCount == 0;

    public ReadOnlySpan<(Bounds Box, int Start, int Count)> All => CollectionsMarshal.AsSpan(sections);

    public static MeshSections? Of(Mesh mesh) => Suit(mesh) ? new MeshSections(mesh) : null;

    /// <summary>Finds the stretches of one part that a view in the mesh's own space can see; neighbours count as one. Answers their
    /// number.</summary>
    public int Find(in Frustum view, int start, int count, Span<(int Start, int Count)> found)
    {
        var number = 0;
        foreach (var section in sections)
        {
            if (section.Start < start || section.Start >= start + count || !view.Sees(in section.Box)) continue;
            var isNext = number > 0 && found[number - 1].Start + found[number - 1].Count == section.Start;
            // Where there is no room for another stretch, the last one takes in what lies between.
            if (isNext || number == found.Length) found[number - 1].Count = section.Start + section.Count - found[number - 1].Start;
            else found[number++] = (section.Start, section.Count);
        }

        return number;
    }

    private void Add(Mesh mesh, int start, int count)
    {
        var places = mesh.Vertices;
        Vector3 low = places[mesh.Triangles[start]], high = low;
        foreach (var corner in mesh.Triangles.AsSpan(start, count))
            (low, high) = (Vector3.Min(low, places[corner]), Vector3.Max(high, places[corner]));
        var box = Bounds.FromCorners(low, high);
        box.Expand(2f * Sway);
        sections.Add((box, start, count));
    }
}
