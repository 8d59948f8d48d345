using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Builds meshes that look cut and folded from card. Sides don't share vertices, so that folds stay sharp.</summary>
public sealed class Card
{
    /// <summary>Layer of objects that cast shadows but don't receive any.</summary>
    public const int Standing = 8;

    private readonly List<Vector3> places = [];
    private readonly List<int> triangles = [];

    /// <summary>Adds a flat polygon. Its corners run clockwise when seen from the front.</summary>
    public Card Side(params ReadOnlySpan<Vector3> corners)
    {
        var first = places.Count;
        foreach (var corner in corners) places.Add(corner);
        for (var i = 1; i + 1 < corners.Length; i++) triangles.AddRange([first, first + i, first + i + 1]);
        return this;
    }

    /// <summary>
    /// Adds an upright shape of thick card that faces -z. The outline runs clockwise. A straight line from the centre to any point of the
    /// outline must stay inside the shape.
    /// </summary>
    public Card Cutout(float thick, params ReadOnlySpan<Vector2> outline)
    {
        var middle = Vector2.Zero;
        foreach (var point in outline) middle += point / outline.Length;
        for (var i = 0; i < outline.Length; i++)
        {
            Vector2 a = outline[i], b = outline[(i + 1) % outline.Length];
            Side(new Vector3(middle.x, middle.y), new Vector3(a.x, a.y), new Vector3(b.x, b.y));
            Side(new Vector3(middle.x, middle.y, thick), new Vector3(b.x, b.y, thick), new Vector3(a.x, a.y, thick));
            Side(new Vector3(a.x, a.y, thick), new Vector3(b.x, b.y, thick), new Vector3(b.x, b.y), new Vector3(a.x, a.y));
        }

        return this;
    }

    /// <summary>Adds a cone or a truncated cone with the given number of flat sides.</summary>
    public Card Cone(int strips, float radius, float topRadius, float low, float high, float turn = 0f)
    {
        for (var i = 0; i < strips; i++)
        {
            var (a, b) = (Around(i, strips, turn), Around(i + 1, strips, turn));
            // Seen from outside, b is to the left of a, so the corners of each side run clockwise in this order.
            Vector3 lowA = a * radius + Vector3.Up * low, lowB = b * radius + Vector3.Up * low, highA = a * topRadius + Vector3.Up * high,
                highB = b * topRadius + Vector3.Up * high;
            if (topRadius > 0f) Side(lowA, lowB, highB, highA).Side(Vector3.Up * high, highA, highB);
            else Side(lowA, lowB, highB);
        }

        return this;
    }

    public Card Box(Vector3 low, Vector3 high)
    {
        Vector3 a = low, b = new(high.x, low.y, low.z), c = new(high.x, low.y, high.z), d = new(low.x, low.y, high.z);
        var up = Vector3.Up * (high.y - low.y);
        return Side(a, a + up, b + up, b).Side(b, b + up, c + up, c).Side(c, c + up, d + up, d).Side(d, d + up, a + up, a)
            .Side(a + up, d + up, c + up, b + up);
    }

    public SceneObject Place(string name, Vector3 at, Color color, float turn = 0f, float size = 1f, Transform? under = null)
    {
        var mesh = new Mesh(name);
        mesh.SetVertices(places.ToArray());
        mesh.SetTriangles(triangles.ToArray());
        mesh.RecalculateNormals();
        var thing = new SceneObject(name) { Layer = Standing };
        thing.Transform.SetParent(under);
        thing.Transform.LocalPosition = at;
        thing.Transform.LocalRotation = Quaternion.Euler(new Vector3(0f, turn, 0f));
        thing.Transform.LocalScale = new Vector3(size, size, size);
        thing.Add<MeshFilter>().SharedMesh = mesh;
        thing.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Color = color };
        return thing;
    }

    private static Vector3 Around(int index, int count, float turn)
    {
        var (sin, cos) = MathF.SinCos(-index * MathF.Tau / count - Angles.ToRadians(turn));
        return new Vector3(cos, 0f, sin);
    }
}
