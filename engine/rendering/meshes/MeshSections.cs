using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Divides a large mesh into sections with their own bounding boxes. A view or shadow that covers only a part of a wide floor then draws
/// only that part. The content build sorts the triangles by position for this purpose (<see cref="SortedTriangles"/>).
/// </summary>
internal sealed class MeshSections
{
    /// <summary>Triangles per section.</summary>
    public const int Size = 256;

    private const int LeastTriangles = 4 * Size;

    /// <summary>
    /// Margin around the bounding box of each section, because grass bends out of its box in the wind and in front of the hero's feet.
    /// </summary>
    private const float Sway = 0.5f;

    private readonly List<(Bounds Box, int Start, int Count)> sections = [];

    private MeshSections(Mesh mesh)
    {
        foreach (var part in mesh.SubMeshes)
            for (var at = part.start; at < part.start + part.count; at += Size * 3)
                Add(mesh, at, Math.Min(Size * 3, part.start + part.count - at));
    }

    /// <summary>
    /// Whether a mesh is divided into sections. Small meshes are drawn as a whole, and the vertices of deformed meshes don't stay in their
    /// boxes.
    /// </summary>
    public static bool Suit(Mesh mesh) =>
        mesh.Triangles.Length >= LeastTriangles * 3 && mesh.BoneWeights.Length == 0 && mesh.BlendShapeCount == 0;

    public ReadOnlySpan<(Bounds Box, int Start, int Count)> All => CollectionsMarshal.AsSpan(sections);

    public static MeshSections? Of(Mesh mesh) => Suit(mesh) ? new MeshSections(mesh) : null;

    /// <summary>
    /// Finds the sections of a mesh part that are visible in a view, given in the mesh's own space. Adjacent sections are combined into one
    /// range. Returns the number of ranges.
    /// </summary>
    public int Find(in Frustum view, int start, int count, Span<(int Start, int Count)> found)
    {
        var number = 0;
        foreach (var section in sections)
        {
            if (section.Start < start || section.Start >= start + count || !view.Sees(in section.Box)) continue;
            var isNext = number > 0 && found[number - 1].Start + found[number - 1].Count == section.Start;
            // If there is no space for another range, the last one is extended, including the invisible sections in between.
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
