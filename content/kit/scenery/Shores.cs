/*
 * Builds the edges and surface details of a level's ground as card models: fences, cliffs,
 * islands, torn patches and borders. Each method draws one Card in local coordinates and hands it
 * to Scenery.Place, which puts it into the level. The irregular shapes take their randomness from
 * Scenery.ChanceOf, called with a name and the position. Fence and Cliff then add a solid box,
 * while Island adds a mesh collider and registers a walkable floor; TornPatch and Border add
 * neither.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Where ground ends, and what says so: fences, cliffs, round shores, torn patches and borders.</summary>
public static class Shores
{
    /// <summary>Pickets on two rails between two points.</summary>
    public static SceneObject Fence(this Scenery scenery, string name, Vector3 from, Vector3 to, float height = 0.8f)
    {
        var palette = scenery.Palette;
        var way = to - from;
        var length = way.Length;
        var chance = Scenery.ChanceOf("Fence", from);
        var card = new Card { Fineness = 0.6f }.Paint(Color.Lerp(palette.Wood, Color.Black, 0.15f));
        foreach (var y in (float[])[height * 0.28f, height * 0.68f]) card.Box(new Vector3(0f, y, 0f),
            new Vector3(0.05f, y + 0.08f, length));
        // Number of gaps, not of pickets: a fence of 3.1 m gets 10 gaps and 11 pickets. The
        // minimum of 2 also keeps the division by this number valid for very short fences.
        var pickets = Math.Max(2, (int)(length / 0.3f));
        for (var i = 0; i <= pickets; i++)
        {
            // The centres of the outer pickets stay 0.03 inside the ends of the rails. With gaps
            // of about 0.3 and pickets 0.17 wide, the rails remain visible in between.
            float z = (length - 0.06f) * i / pickets + 0.03f, high = height * chance.Range(0.92f, 1.06f), half = 0.085f;
            // Cut from flat card, each with its point.
            card.At(new Vector3(-0.02f, 0f, z), Quaternion.Euler(chance.Range(-2f, 2f), 90f, 0f))
                .Paint(Color.Lerp(palette.Path, palette.Wood, chance.Range(0.05f, 0.4f)))
                .Cutout(0.04f, new(-half, 0f), new(-half, high - 0.1f), new(0f, high), new(half, high - 0.1f), new(half, 0f))
                .At(0f, 0f, 0f);
        }

        // The card runs along its local z axis, so the yaw is measured from z towards x: a way of
        // (3, 0, 0) gives 90 degrees. A height difference between the points adds to the length
        // but doesn't tilt the fence.
        var fence = scenery.Place(name, card, from, MathF.Atan2(way.x, way.z) * 180f / MathF.PI);
        scenery.Solid(fence, new Vector3(-0.1f, 0f, 0f), new Vector3(0.1f, height, length));
        return fence;
    }

    /// <summary>Torn layers of card between low ground and high ground, from left to right as one looks at them.</summary>
    public static SceneObject Cliff(this Scenery scenery, string name, Vector3 from, Vector3 to, float height)
    {
        const float step = 0.55f, ledge = 0.13f;
        const int layers = 4;
        var palette = scenery.Palette;
        var way = to - from;
        var length = way.Length;
        var chance = Scenery.ChanceOf("Cliff", from);
        var card = new Card { Fineness = 0.7f };
        // One point more than there are segments: 2.3 m gives 4 segments and 5 points, so that the
        // first and last point lie exactly on the ends.
        var points = Math.Max(2, (int)(length / step)) + 1;
        var edge = new Vector2[points];
        for (var layer = 0; layer < layers; layer++)
        {
            // With a height of 2, the layers end at 0.5, 1, 1.5 and 2 and stand at z -0.52, -0.39,
            // -0.26 and -0.13, so the lowest one is in front. Only the last layer has a straight
            // edge, which ends 0.02 above the high ground.
            var top = height * (layer + 1f) / layers;
            for (var i = 0; i < points; i++)
                edge[i] = new Vector2(length * i / (points - 1f), layer == layers - 1 ? top + 0.02f : top + chance.Range(-0.12f, 0.1f));
            card.Paint(Color.Lerp(Color.Lerp(palette.Stone, palette.Wood, 0.45f), palette.Path, 0.18f * layer))
                .At(0f, 0f, -ledge * (layers - layer)).Skyline(0.1f, 0f, edge);
        }

        // Unlike the fence, the cliff runs along its local x axis, so the yaw is measured from x:
        // a way of (0, 0, 2) gives -90 degrees.
        var cliff = scenery.Place(name, card.At(0f, 0f, 0f), from, MathF.Atan2(-way.z, way.x) * 180f / MathF.PI);
        scenery.Solid(cliff, new Vector3(0f, 0f, -ledge * layers), new Vector3(length, height - 0.1f, 0f));
        return cliff;
    }

    /// <summary>A floor with a round shore, ready for water around it.</summary>
    /// <param name="scenery">The level.</param>
    /// <param name="name">Its name.</param>
    /// <param name="middle">The middle of its upper side.</param>
    /// <param name="size">From shore to shore, across and away from the viewer.</param>
    /// <param name="color">The colour of the ground.</param>
    public static SceneObject Island(this Scenery scenery, string name, Vector3 middle, Vector2 size, Color color)
    {
        const int corners = 28;
        const float deep = 0.7f;
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("Island", middle);
        Span<Vector3> shore = stackalloc Vector3[corners], beach = stackalloc Vector3[corners];
        for (var i = 0; i < corners; i++)
        {
            // Between a circle and a rectangle, as one cuts by hand.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            // The exponent below 1 pushes the diagonals outwards: at 45 degrees, 0.707 becomes
            // about 0.758 of half the size. The power is taken of the absolute value, because a
            // negative base would give NaN, and the sign is put back afterwards.
            shore[i] = new Vector3(MathF.Sign(sin) * MathF.Pow(MathF.Abs(sin), 0.8f) * size.x / 2f, 0f,
                MathF.Sign(cos) * MathF.Pow(MathF.Abs(cos), 0.8f) * size.y / 2f);
            // At least 5 percent wider than the shore and 0.16 lower, so that a strip of beach
            // shows all around.
            beach[i] = shore[i] * (1f + chance.Range(0.05f, 0.1f)) + Vector3.Down * 0.16f;
        }

        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < corners; i++)
        {
            var next = (i + 1) % corners;
            var down = Vector3.Down * deep;
            card.Paint(color).Side(default, shore[i], shore[next]).Paint(Color.Lerp(color, palette.Wood, 0.5f))
                .Side(shore[next], shore[i], shore[i] + down, shore[next] + down);
            card.Paint(Color.Lerp(palette.Path, color, 0.25f)).Side(Vector3.Down * 0.16f, beach[i], beach[next])
                .Paint(Color.Lerp(palette.Path, palette.Wood, 0.5f)).Side(beach[next], beach[i], beach[i] + down, beach[next] + down);
        }

        var island = scenery.Place(name, card, middle);
        var triangles = new int[corners * 3];
        // Vertex 0 is the centre and corner i is vertex i + 1. The modulo closes the fan: the last
        // triangle is (0, 28, 1).
        for (var i = 0; i < corners; i++)
            (triangles[i * 3], triangles[i * 3 + 1], triangles[i * 3 + 2]) = (0, i + 1, (i + 1) % corners + 1);
        island.Add<MeshCollider>().Mesh = new Mesh(name + " floor") { Vertices = [default, .. shore], Triangles = triangles };
        // The collider needs corners relative to the island, the walkable floor gets them shifted
        // by its position. This overwrites the shore, so it must come after the mesh is built.
        for (var i = 0; i < corners; i++) shore[i] += middle;
        scenery.Walkable.Floor(name, 0, shore);
        return island.MadeOf(SubstanceType.Cardboard);
    }

    /// <summary>A place where the upper sheet of a floor is torn away, and the waves of the card below show.</summary>
    public static void TornPatch(this Scenery scenery, Vector3 at, float radius, Color color)
    {
        const int corners = 22;
        const float wave = 0.2f, flat = 0.62f;
        var chance = Scenery.ChanceOf("Torn patch", at);
        Span<Vector3> rim = stackalloc Vector3[corners], hole = stackalloc Vector3[corners];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            var reach = radius * chance.Range(0.78f, 1.08f);
            rim[i] = new Vector3(sin * reach, 0.01f, cos * reach * flat);
            // The term with the radius lets small patches keep a visible torn rim: the hole
            // shrinks by up to 18 percent at radius 1 and up to 28 percent at 0.5. The lift keeps
            // it above the pale sheet.
            hole[i] = rim[i] * (1f - chance.Range(0.06f, 0.08f + 0.1f / radius)) + Vector3.Up * 0.008f;
        }

        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < corners; i++)
            card.Paint(new Color(1f, 0.96f, 0.88f)).Side(Vector3.Up * 0.01f, rim[i], rim[(i + 1) % corners]).Paint(color)
                .Side(Vector3.Up * 0.018f, hole[i], hole[(i + 1) % corners]);
        card.Paint(Color.Lerp(color, scenery.Palette.Path, 0.36f));
        // Ends earlier at the back, because a ridge extends from z by another 0.09. Radius 1 gives
        // 5 ridges.
        for (var z = -radius * flat * 0.72f; z < radius * flat * 0.66f; z += wave)
        {
            // From one edge of the hole to the other.
            float left = 0f, right = 0f;
            for (var i = 0; i < corners; i++)
            {
                Vector3 a = hole[i], b = hole[(i + 1) % corners];
                if (a.z < z == b.z < z) continue;
                // Only edges with ends on different sides of z get here, so the divisor is never
                // zero.
                var x = a.x + (b.x - a.x) * (z - a.z) / (b.z - a.z);
                (left, right) = (Math.Min(left, x), Math.Max(right, x));
            }

            // The ridge is inset by 0.1 at both ends, so narrower places would leave almost
            // nothing of it.
            if (right - left > 0.3f) card.Box(new Vector3(left + 0.1f, 0.018f, z), new Vector3(right - 0.1f, 0.04f, z + wave * 0.45f));
        }

        scenery.Place("Torn patch", card, at);
    }

    /// <summary>A ribbon with stitches around a rectangle of ground, which frames a fight.</summary>
    public static void Border(this Scenery scenery, Vector3 low, Vector3 high, float width = 0.24f)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.6f };
        Vector3 size = high - low;
        for (var side = 0; side < 4; side++)
        {
            // For ground of 6 by 4, sides 0 and 2 are 6 long and 2 from the centre, sides 1 and 3
            // are 4 long and 3 from it.
            float along = side % 2 == 0 ? size.x : size.z, half = (side % 2 == 0 ? size.z : size.x) / 2f;
            // Turns around the centre, so that the same box serves all four sides. It stops one
            // width before its end, where the neighbouring side fills the corner, so the ribbons
            // don't overlap.
            card.At(new Vector3(size.x / 2f, 0f, size.z / 2f), Quaternion.Euler(0f, side * 90f, 0f)).Paint(palette.Cloth)
                .Box(new Vector3(-along / 2f, 0f, -half), new Vector3(along / 2f - width, 0.018f, -half + width)).Paint(palette.Gold);
            for (var x = -along / 2f + 0.1f; x < along / 2f - width - 0.1f; x += 0.36f)
                card.Box(new Vector3(x, 0.018f, -half + width * 0.42f), new Vector3(x + 0.2f, 0.024f, -half + width * 0.58f));
        }

        scenery.Place("Border", card, low with { y = high.y });
    }
}
