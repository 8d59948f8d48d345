using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Builds a figure's skinned mesh. Each facet has its own vertices, so that folds look sharp. Vertices at the same position have the same
/// bone weights, so that no pose can open gaps.
/// </summary>
internal sealed class PaperSkin(Puppet puppet)
{
    private static readonly Color Core = new(1f, 0.98f, 0.93f);

    private readonly List<Vector3> places = [], normals = [];
    private readonly List<Vector2> uvs = [];
    private readonly List<Color32> colors = [];
    private readonly List<BoneWeight> holds = [];
    private Vector3 origin;
    private BoneWeight hold;

    /// <summary>The colour of the next pieces of card.</summary>
    public Color Card { get; set; } = Color.White;

    /// <summary>Whether the next pieces are trims, whose colour comes from the figure's texture and changes with the costume.</summary>
    public bool IsTrim { get; set; }

    /// <summary>
    /// Selects the bone for the next corners, which are positioned relative to it and move with it. A second bone can take a share of the
    /// weight.
    /// </summary>
    public PaperSkin On(string bone, string? other = null, float share = 0.5f)
    {
        origin = puppet.RestPlace(puppet[bone]);
        hold = new BoneWeight { bone0 = (byte)puppet[bone], weight0 = other is null ? 1f : 1f - share };
        if (other is not null) (hold.bone1, hold.weight1) = ((byte)puppet[other], share);
        return this;
    }

    public Corner At(float right, float up, float ahead) => new(origin + new Vector3(right, up, ahead), hold);

    /// <summary>
    /// Returns corners around a vertical axis, clockwise from the front. A pleat above 0 pulls every second corner inwards.
    /// </summary>
    public Corner[] Ring(int sides, float up, float width, float depth, float turn = 0f, float pleat = 0f, float right = 0f,
        float ahead = 0f)
    {
        var ring = new Corner[sides];
        for (var i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + turn) * MathF.Tau / sides);
            var out_ = i % 2 == 1 ? 1f - pleat : 1f;
            ring[i] = At(right + sin * width * out_, up, ahead + cos * depth * out_);
        }

        return ring;
    }

    /// <summary>Returns corners around an axis of any direction, starting at the top.</summary>
    public Corner[] Loop(int sides, Vector3 middle, Vector3 along, float width, float height, float turn = 0f)
    {
        var across = Quaternion.LookRotation(along.Normalized, MathF.Abs(along.Normalized.y) > 0.98f ? Vector3.Back : Vector3.Up);
        var ring = new Corner[sides];
        for (var i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + turn) * MathF.Tau / sides);
            var at = middle + across * new Vector3(sin * width, cos * height, 0f);
            ring[i] = At(at.x, at.y, at.z);
        }

        return ring;
    }

    /// <summary>Joins each ring of corners to the next one with card.</summary>
    public PaperSkin Wrap(params ReadOnlySpan<Corner[]> rings)
    {
        for (var r = 0; r + 1 < rings.Length; r++) Join(rings[r], rings[r + 1], (Middle(rings[r]) + Middle(rings[r + 1])) * 0.5f, r);
        return this;
    }

    /// <summary>Joins two rings of corners with card that faces away from the given point.</summary>
    public PaperSkin Join(Corner[] a, Corner[] b, Vector3 inside, int row = 0)
    {
        for (var i = 0; i < a.Length; i++)
        {
            var next = (i + 1) % a.Length;
            // The diagonal creases alternate in direction, as in a tube that is folded from one sheet.
            if ((i + row) % 2 == 0) Facet(inside, a[i], b[i], b[next]).Facet(inside, a[i], b[next], a[next]);
            else Facet(inside, a[i], b[i], a[next]).Facet(inside, b[i], b[next], a[next]);
        }

        return this;
    }

    /// <summary>Joins a ring of corners to a single point. The card faces away from <paramref name="inside"/>.</summary>
    public PaperSkin Close(Corner[] ring, Corner tip, Vector3 inside)
    {
        for (var i = 0; i < ring.Length; i++) Facet(inside, ring[i], ring[(i + 1) % ring.Length], tip);
        return this;
    }

    /// <summary>Joins a ring of corners to a single point that lies outside the ring's plane.</summary>
    public PaperSkin Close(Corner[] ring, Corner tip) => Close(ring, tip, Middle(ring) * 2f - tip.At);

    /// <summary>Adds a triangle that faces away from a point inside the figure.</summary>
    public PaperSkin Facet(Vector3 inside, Corner a, Corner b, Corner c)
    {
        var normal = Vector3.Cross(b.At - a.At, c.At - a.At);
        if (normal.SqrLength < 1e-14f) return this;
        if (Vector3.Dot(normal, (a.At + b.At + c.At) / 3f - inside) < 0f) Add(a, c, b, -normal.Normalized, Card);
        else Add(a, b, c, normal.Normalized, Card);
        return this;
    }

    /// <summary>Adds a flat piece of card with light cut edges.</summary>
    public PaperSkin Panel(float thickness, params ReadOnlySpan<Corner> corners)
    {
        var normal = default(Vector3);
        for (var i = 1; i + 1 < corners.Length; i++)
            normal += Vector3.Cross(corners[i].At - corners[0].At, corners[i + 1].At - corners[0].At);
        normal = normal.Normalized;
        var lift = normal * (thickness * 0.5f);
        for (var i = 1; i + 1 < corners.Length; i++)
        {
            Add(Moved(corners[0], lift), Moved(corners[i], lift), Moved(corners[i + 1], lift), normal, Card);
            Add(Moved(corners[0], -lift), Moved(corners[i + 1], -lift), Moved(corners[i], -lift), -normal, Card);
        }

        for (var i = 0; i < corners.Length; i++) Edge(corners[i], corners[(i + 1) % corners.Length], lift, lift);
        return this;
    }

    /// <summary>Adds a strip of card that bends from row to row. All rows need the same number of corners.</summary>
    public PaperSkin Band(float thickness, params ReadOnlySpan<Corner[]> rows)
    {
        var lifts = new Vector3[rows.Length][];
        for (var r = 0; r < rows.Length; r++)
        {
            lifts[r] = new Vector3[rows[r].Length];
            for (var c = 0; c < rows[r].Length; c++)
            {
                Vector3 along = rows[Math.Min(r + 1, rows.Length - 1)][c].At - rows[Math.Max(r - 1, 0)][c].At;
                Vector3 across = rows[r][Math.Min(c + 1, rows[r].Length - 1)].At - rows[r][Math.Max(c - 1, 0)].At;
                lifts[r][c] = Vector3.Cross(across, along).Normalized * (thickness * 0.5f);
            }
        }

        for (var r = 0; r + 1 < rows.Length; r++)
        {
            var width = rows[r].Length;
            for (var c = 0; c + 1 < width; c++)
            {
                Quad(rows[r], rows[r + 1], lifts[r], lifts[r + 1], c, 1f);
                Quad(rows[r], rows[r + 1], lifts[r], lifts[r + 1], c, -1f);
            }

            Edge(rows[r][0], rows[r + 1][0], lifts[r][0], lifts[r + 1][0]);
            Edge(rows[r + 1][width - 1], rows[r][width - 1], lifts[r + 1][width - 1], lifts[r][width - 1]);
        }

        for (var c = 0; c + 1 < rows[0].Length; c++)
        {
            Edge(rows[0][c + 1], rows[0][c], lifts[0][c + 1], lifts[0][c]);
            Edge(rows[^1][c], rows[^1][c + 1], lifts[^1][c], lifts[^1][c + 1]);
        }

        return this;
    }

    /// <summary>Returns the finished mesh, bound to the puppet's bones.</summary>
    public Mesh Fold(string name)
    {
        var triangles = new int[places.Count];
        for (var i = 0; i < triangles.Length; i++) triangles[i] = i;
        var bindings = new Matrix4x4[puppet.Count];
        for (var i = 0; i < bindings.Length; i++) bindings[i] = Matrix4x4.Placement(-puppet.RestPlace(i), Quaternion.Identity, Vector3.One);
        return new Mesh(name)
        {
            Vertices = [.. places],
            Normals = [.. normals],
            Uvs = [.. uvs],
            Colors = [.. colors],
            BoneWeights = [.. holds],
            Triangles = triangles,
            BindPoses = bindings,
        };
    }

    private void Quad(Corner[] a, Corner[] b, Vector3[] liftA, Vector3[] liftB, int c, float side)
    {
        Corner p = Moved(a[c], liftA[c] * side), q = Moved(a[c + 1], liftA[c + 1] * side), r = Moved(b[c], liftB[c] * side),
            s = Moved(b[c + 1], liftB[c + 1] * side);
        var outwards = (liftA[c] + liftB[c + 1]) * side;
        var inside = p.At - outwards.Normalized * 100f;
        Facet(inside, p, q, s);
        Facet(inside, p, s, r);
    }

    // Cut edges are lighter, because they show the white core of the coloured card.
    private void Edge(Corner a, Corner b, Vector3 liftA, Vector3 liftB)
    {
        Corner c = Moved(a, liftA), d = Moved(b, liftB), e = Moved(b, -liftB), f = Moved(a, -liftA);
        var normal = Vector3.Cross(d.At - c.At, e.At - c.At).Normalized;
        var (card, trim) = (Color.Lerp(Card, Core, 0.6f), IsTrim);
        IsTrim = false;
        Add(c, e, d, -normal, card);
        Add(c, f, e, -normal, card);
        Add(c, d, e, normal, card);
        Add(c, e, f, normal, card);
        IsTrim = trim;
    }

    private static Corner Moved(Corner corner, Vector3 by) => corner with { At = corner.At + by };

    private static Vector3 Middle(Corner[] ring)
    {
        var sum = default(Vector3);
        foreach (var corner in ring) sum += corner.At;
        return sum / ring.Length;
    }

    private void Add(Corner a, Corner b, Corner c, Vector3 normal, Color card)
    {
        foreach (var corner in (ReadOnlySpan<Corner>)[a, b, c])
        {
            places.Add(corner.At);
            normals.Add(normal);
            uvs.Add(new Vector2(IsTrim ? 0.75f : 0.25f, 0.5f));
            colors.Add(card);
            holds.Add(corner.Hold);
        }
    }
}
