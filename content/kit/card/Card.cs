using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Builds meshes that look like cut and folded coloured card. Each face has its own vertices, so that folds stay sharp.</summary>
public sealed class Card
{
    /// <summary>The white core of coloured card, visible at cut edges.</summary>
    private static readonly Color Core = new(1f, 0.96f, 0.88f);

    private readonly List<Vector3> places = [], normals = [];
    private readonly List<Color> colors = [];
    private readonly CardTriangles triangles = new();
    private readonly Dictionary<Vector3, int> sheet = [];
    private Color paint = Color.White;
    private bool shines;
    private Vector3 origin;
    private Quaternion turn = Quaternion.Identity;

    /// <summary>Maximum edge length of the triangles, in metres. Smaller triangles make the baked light softer.</summary>
    public float Fineness { get; init; } = 1.2f;

    /// <summary>Sets the colour of the next shapes.</summary>
    public Card Paint(Color color)
    {
        (paint, shines) = (color, false);
        return this;
    }

    /// <summary>Sets the colour of the next shapes, and makes them glow like a lit window.</summary>
    public Card Shine(Color color)
    {
        (paint, shines) = (color, true);
        return this;
    }

    /// <summary>Sets the position of the next shapes, and their rotation around the vertical axis.</summary>
    public Card At(float x, float y, float z, float degrees = 0f) => At(new Vector3(x, y, z), Quaternion.Euler(0f, degrees, 0f));

    public Card At(Vector3 place, Quaternion rotation)
    {
        (origin, turn) = (place, rotation);
        return this;
    }

    /// <summary>Moves all existing shapes down, for example so that the object's origin is at its centre.</summary>
    public Card Lower(float by)
    {
        for (var i = 0; i < places.Count; i++) places[i] += Vector3.Down * by;
        return this;
    }

    /// <summary>Adds a flat convex face. The corners are in clockwise order, seen from the front.</summary>
    public Card Side(params ReadOnlySpan<Vector3> corners)
    {
        var normal = default(Vector3);
        for (var i = 1; i + 1 < corners.Length; i++) normal += Vector3.Cross(corners[i] - corners[0], corners[i + 1] - corners[0]);
        normal = turn * normal.Normalized;
        sheet.Clear();
        for (var i = 1; i + 1 < corners.Length; i++)
            Cut(origin + turn * corners[0], origin + turn * corners[i], origin + turn * corners[i + 1], normal);
        return this;
    }

    /// <summary>Adds an upright convex shape with the given thickness. Its front faces -z; the outline is in clockwise order.</summary>
    public Card Cutout(float thick, params ReadOnlySpan<Vector2> outline)
    {
        Span<Vector3> front = stackalloc Vector3[outline.Length], back = stackalloc Vector3[outline.Length];
        for (var i = 0; i < outline.Length; i++)
        {
            front[i] = new Vector3(outline[i].x, outline[i].y);
            back[outline.Length - 1 - i] = new Vector3(outline[i].x, outline[i].y, thick);
        }

        Side(front).Side(back);
        for (var i = 0; i < outline.Length; i++) Rim(outline[i], outline[(i + 1) % outline.Length], thick);
        return this;
    }

    /// <summary>
    /// Adds an upright strip with a straight lower edge. Its upper edge runs through the given points from left to right.
    /// </summary>
    public Card Skyline(float thick, float foot, params ReadOnlySpan<Vector2> edge)
    {
        for (var i = 0; i + 1 < edge.Length; i++)
        {
            Vector2 a = edge[i], b = edge[i + 1];
            Side(new Vector3(a.x, foot), new Vector3(a.x, a.y), new Vector3(b.x, b.y), new Vector3(b.x, foot));
            Rim(a, b, thick);
        }

        return this;
    }

    /// <summary>Adds a cone or truncated cone with the given number of sides. A pleat above 0 pulls every second corner inwards.</summary>
    public Card Cone(int strips, float radius, float topRadius, float low, float high, float degrees = 0f, float pleat = 0f)
    {
        for (var i = 0; i < strips; i++)
        {
            Vector3 a = Around(i, strips, degrees, pleat), b = Around(i + 1, strips, degrees, pleat);
            // Each side of the cone is between a and b. Seen from outside, b is to the left of a, so the corners are in clockwise order.
            Vector3 lowA = a * radius + Vector3.Up * low, lowB = b * radius + Vector3.Up * low, highA = a * topRadius + Vector3.Up * high,
                highB = b * topRadius + Vector3.Up * high;
            if (topRadius > 0f) Side(lowA, lowB, highB, highA).Side(Vector3.Up * high, highA, highB);
            else Side(lowA, lowB, highB);
        }

        return this;
    }

    /// <summary>Adds a box without its bottom, which is never visible.</summary>
    public Card Box(Vector3 low, Vector3 high)
    {
        (low, high) = (Vector3.Min(low, high), Vector3.Max(low, high));
        Vector3 a = low, b = new(high.x, low.y, low.z), c = new(high.x, low.y, high.z), d = new(low.x, low.y, high.z);
        var up = Vector3.Up * (high.y - low.y);
        return Side(a, a + up, b + up, b).Side(b, b + up, c + up, c).Side(c, c + up, d + up, d).Side(d, d + up, a + up, a)
            .Side(a + up, d + up, c + up, b + up);
    }

    /// <summary>Adds a box, given the centre of its base and its size.</summary>
    public Card Block(float x, float y, float z, float width, float height, float depth) =>
        Box(new Vector3(x - width / 2f, y, z - depth / 2f), new Vector3(x + width / 2f, y + height, z + depth / 2f));

    /// <summary>Adds a beam with a square cross-section between two points.</summary>
    public Card Beam(Vector3 from, Vector3 to, float thick)
    {
        var (origin, turn) = (this.origin, this.turn);
        var along = to - from;
        At(origin + turn * from, turn * Quaternion.FromTo(Vector3.Up, along));
        Block(0f, 0f, 0f, thick, along.Length, thick);
        return At(origin, turn);
    }

    /// <summary>Returns the finished mesh. Glowing shapes form a second submesh.</summary>
    /// <param name="light">Computes the lit colour of a vertex from its position, normal and paint; null keeps the paint unchanged.</param>
    /// <param name="isFlat">Whether the mesh never bends. If so, vertices that the lighting doesn't need are removed.</param>
    public Mesh Fold(string name, Func<Vector3, Vector3, Color, Color>? light = null, bool isFlat = false)
    {
        var tints = new Color32[places.Count];
        for (var i = 0; i < tints.Length; i++) tints[i] = light is null ? colors[i] : light(places[i], normals[i], colors[i]);
        foreach (var corner in triangles.ShiningCorners) tints[corner] = colors[corner];
        if (isFlat) triangles.Join(places, tints);
        var (solid, shining) = triangles.Take(places.Count, out var corners);
        var mesh = new Mesh(name)
        {
            Vertices = Array.ConvertAll(corners, corner => places[corner]),
            Normals = Array.ConvertAll(corners, corner => normals[corner]),
            Colors = Array.ConvertAll(corners, corner => tints[corner]),
        };
        if (shining.Length == 0) mesh.SetTriangles(solid);
        else mesh.SetTriangles([.. solid, .. shining], [new SubMesh(0, solid.Length), new SubMesh(solid.Length, shining.Length)]);
        return mesh;
    }

    private void Rim(Vector2 a, Vector2 b, float thick)
    {
        if (thick <= 0f) return;
        var color = paint;
        if (!shines) paint = Color.Lerp(paint, Core, 0.55f);
        Side(new Vector3(a.x, a.y, thick), new Vector3(b.x, b.y, thick), new Vector3(b.x, b.y), new Vector3(a.x, a.y));
        paint = color;
    }

    // Halves large triangles at their longest edge. Neighbouring triangles are therefore split at the same point, without gaps.
    private int Cut(Vector3 a, Vector3 b, Vector3 c, Vector3 normal)
    {
        float ab = (b - a).SqrLength, bc = (c - b).SqrLength, ca = (a - c).SqrLength, most = Math.Max(ab, Math.Max(bc, ca));
        if (most != ab) (a, b, c) = most == bc ? (b, c, a) : (c, a, b);
        var whole = triangles.Add(Corner(a, normal), Corner(b, normal), Corner(c, normal), shines);
        if (most <= Fineness * Fineness) return whole;
        var middle = (a + b) * 0.5f;
        triangles.Halve(whole, Corner(middle, normal), Cut(a, middle, c, normal), Cut(middle, b, c, normal));
        return whole;
    }

    private int Corner(Vector3 place, Vector3 normal)
    {
        if (sheet.TryGetValue(place, out var known)) return known;
        places.Add(place);
        normals.Add(normal);
        colors.Add(paint);
        return sheet[place] = places.Count - 1;
    }

    private static Vector3 Around(int index, int count, float degrees, float pleat)
    {
        var (sin, cos) = MathF.SinCos(-index * MathF.Tau / count - Angles.ToRadians(degrees));
        return new Vector3(cos, 0f, sin) * (index % 2 == 1 ? 1f - pleat : 1f);
    }
}
