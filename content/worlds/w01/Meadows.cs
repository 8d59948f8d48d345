using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>
/// Builds the ground and small props of the meadow. Grass and paths have zigzag edges; crayons, buttons and thread serve as fences, stones
/// and rope.
/// </summary>
public static class Meadows
{
    private static readonly Color[] CrayonColors =
        [new(0.90f, 0.24f, 0.20f), new(0.96f, 0.56f, 0.20f), new(0.98f, 0.82f, 0.26f), new(0.42f, 0.68f, 0.30f), new(0.26f, 0.60f, 0.72f),
            new(0.36f, 0.40f, 0.72f), new(0.62f, 0.40f, 0.66f), new(0.92f, 0.56f, 0.66f)];

    /// <summary>Adds grass to a floor: strips with zigzag edges, in light and dark bands as after mowing, with daisies.</summary>
    public static void Lawn(this Scenery scenery, Vector3 low, Vector3 high)
    {
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("Lawn", low);
        const float row = 0.42f, tooth = 0.22f;
        var card = new Card { Fineness = 0.7f };
        Color fresh = Color.Lerp(palette.Ground, new Color(0.74f, 0.84f, 0.36f), 0.55f),
            deep = Color.Lerp(palette.Ground, palette.Leaves, 0.35f);
        var strip = 0;
        for (var z = high.z; z > low.z - 0.01f; z -= row, strip++)
        {
            // The strips of grass start and end irregularly, to look natural.
            float left = low.x + chance.Range(0f, 0.45f), right = high.x - chance.Range(0f, 0.45f);
            var teeth = Math.Max(2, (int)((right - left) / tooth));
            var edge = new Vector2[teeth * 2 + 1];
            for (var i = 0; i < edge.Length; i++)
                edge[i] = new Vector2(left + (right - left) * i / (edge.Length - 1), (i + strip) % 2 == 0
                    ? 0.06f : 0.17f + chance.Range(0f, 0.05f));
            card.Paint(Color.Lerp(deep, fresh, (strip / 4 % 2 == 0 ? 0.16f : 0.72f) + 0.2f * chance.Value))
                .At(new Vector3(0f, 0.005f, z - 0.08f), Quaternion.Euler(52f, 0f, 0f)).Skyline(0f, -0.16f, edge);
        }

        for (var i = 0; i < (high.x - low.x) * (high.z - low.z) * 0.5f; i++)
            card.At(chance.Range(low.x + 0.4f, high.x - 0.4f), 0.1f, chance.Range(low.z + 0.3f, high.z - 0.3f), chance.Range(0f, 72f))
                .Paint(Color.Lerp(Color.White, palette.Path, chance.Value * 0.4f)).Cone(5, 0.02f, 0.09f, 0f, 0.03f).Paint(palette.Gold)
                .Cone(4, 0.035f, 0f, 0.03f, 0.05f);
        scenery.Keep(scenery.Place("Lawn", card, new Vector3(0f, high.y, 0f)), scenery.Blades);
    }

    /// <summary>Adds a sandy path with irregular edges, small stones and buttons.</summary>
    /// <param name="low">One corner of the path.</param>
    /// <param name="high">The corner of the path opposite <c>low</c>, at the height of the ground.</param>
    /// <param name="petersOut">Whether the path ends in the grass instead of at a bridge or the edge of the screen.</param>
    public static void Trail(this Scenery scenery, Vector3 low, Vector3 high, bool petersOut = false)
    {
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("Trail", low);
        var card = new Card { Fineness = 0.6f };
        void Sheet(float lift, Color color, float inset)
        {
            card.Paint(color);
            var step = petersOut ? 0.4f : 0.9f;
            float from = low.x + (petersOut ? inset : 0f), to = high.x - (petersOut ? inset : 0f), half = (high.z - low.z) / 2f - inset;
            Vector3 near = new(from, lift, low.z + Bend(from) + Edge(from)), far = new(from, lift, high.z + Bend(from) - Edge(from));
            for (var x = from + step; near.x < to - 0.01f; x += step)
            {
                var end = x > to - step * 0.5f ? to : x;
                Vector3 nextNear = new(end, lift, low.z + Bend(end) + Edge(end)), nextFar = new(end, lift, high.z + Bend(end) - Edge(end));
                card.Side(near, far, nextFar, nextNear);
                (near, far) = (nextNear, nextFar);
            }

            float Edge(float x)
            {
                const float round = 1.4f;
                var out_ = petersOut ? Math.Max(1f - Math.Min(x - from, to - x) / round, 0f) : 0f;
                return inset + Math.Min(half * (1f - MathF.Sqrt(1f - out_ * out_)) + chance.Range(0f, petersOut ? 0.12f : 0.22f), half);
            }
        }

        // The path winds a little, but is straight at its ends, so that it meets bridges and gates.
        float Bend(float x) => 0.4f * MathF.Sin(x * 0.62f + low.z) * Math.Clamp(Math.Min(x - low.x, high.x - x) / 3f, 0f, 1f);

        Sheet(0.012f, palette.Path, 0f);
        Sheet(0.02f, Color.Lerp(palette.Path, Color.White, 0.22f), 0.45f);
        var area = (high.x - low.x) * (high.z - low.z);
        for (var i = 0; i < area * 0.22f; i++)
        {
            float x = chance.Range(low.x + 0.3f, high.x - 0.3f), z = chance.Range(low.z + 0.3f, high.z - 0.3f),
                size = chance.Range(0.06f, 0.15f);
            card.Paint(Color.Lerp(palette.PathAccent, palette.Stone, chance.Value)).At(x, 0.02f, z)
                .Cone(7, size, size * 0.7f, 0f, 0.035f, chance.Range(0f, 50f)).At(0f, 0f, 0f);
        }

        scenery.Place("Trail", card, new Vector3(0f, high.y, 0f));
    }

    /// <summary>Adds a narrow path through the given positions.</summary>
    /// <param name="petersOut">Whether the path becomes thinner towards its end and ends in the grass.</param>
    public static void Footpath(this Scenery scenery, float width, bool petersOut, params ReadOnlySpan<Vector3> places)
    {
        const int parts = 8;
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("Footpath", places[0]);
        var way = new Vector3[(places.Length - 1) * parts + 1];
        for (var i = 0; i < way.Length; i++)
        {
            int at = Math.Min(i / parts, places.Length - 2);
            Vector3 a = places[Math.Max(at - 1, 0)], b = places[at], c = places[at + 1], d = places[Math.Min(at + 2, places.Length - 1)];
            var t = i / (float)parts - at;
            way[i] = (b * 2f + (c - a) * t + (a * 2f - b * 5f + c * 4f - d) * (t * t) + (b * 3f - a - c * 3f + d) * (t * t * t)) * 0.5f;
        }

        var card = new Card { Fineness = 0.5f };
        foreach (var (lift, share, color) in ((float, float, Color)[])
            [(0.011f, 1f, palette.Path), (0.019f, 0.62f, Color.Lerp(palette.Path, Color.White, 0.22f))])
        {
            card.Paint(color);
            Vector3 left = default, right = default;
            for (var i = 0; i < way.Length; i++)
            {
                var ahead = (way[Math.Min(i + 1, way.Length - 1)] - way[Math.Max(i - 1, 0)]).Normalized;
                var end = petersOut ? i / (way.Length - 1f) : 0f;
                var half = width / 2f * share * (1f - 0.45f * end) * MathF.Sqrt(Math.Min(1f, (1f - end) * 5f)) * chance.Range(0.88f, 1.1f);
                Vector3 aside = new Vector3(ahead.z, 0f, -ahead.x) * half, up = Vector3.Up * lift;
                Vector3 nextLeft = way[i] - aside + up, nextRight = way[i] + aside + up;
                if (i > 0) card.Side(left, nextLeft, nextRight, right);
                (left, right) = (nextLeft, nextRight);
            }
        }

        scenery.Place("Footpath", card, default);
    }

    /// <summary>Adds a brook that flows towards the camera between two banks.</summary>
    public static void Brook(this Scenery scenery, Vector3 low, Vector3 high)
    {
        var palette = scenery.Palette;
        scenery.Water(low, high, (int)((high.z - low.z) / 0.55f));
        var card = new Card { Fineness = 0.5f };
        foreach (var side in (float[])[low.x, high.x])
        {
            var chance = Scenery.ChanceOf("Brook", new Vector3(side, 0f, low.z));
            for (var z = low.z; z < high.z; z += 0.7f)
            {
                var size = chance.Range(0.18f, 0.34f);
                card.Paint(Color.Lerp(palette.Stone, palette.Path, chance.Value))
                    .At(side + chance.Range(-0.1f, 0.1f), -0.12f, z + chance.Range(0f, 0.4f))
                    .Cone(6, size, size * 0.6f, 0f, size * 0.7f, chance.Range(0f, 60f)).At(0f, 0f, 0f);
            }
        }

        scenery.Place("Banks", card, new Vector3(0f, 0f, 0f));
    }

    /// <summary>Adds an upright crayon, by default as tall as the hero.</summary>
    public static SceneObject Crayon(this Scenery scenery, string name, Vector3 at, int color, float height = 1.5f, Transform? under = null)
    {
        var wax = CrayonColors[color % CrayonColors.Length];
        var card = new Card { Fineness = 0.5f }.Paint(wax).Cone(8, 0.2f, 0.2f, 0f, height);
        card.Paint(Color.Lerp(wax, Color.White, 0.45f)).Cone(8, 0.215f, 0.215f, height * 0.16f, height * 0.8f)
            .Paint(Color.Lerp(wax, Color.Black, 0.3f)).Cone(8, 0.22f, 0.22f, height * 0.7f, height * 0.74f)
            .Cone(8, 0.22f, 0.22f, height * 0.22f, height * 0.26f);
        card.Paint(wax).Cone(8, 0.15f, 0.05f, height, height + 0.28f);
        return scenery.Place(name, card, at, 0f, under);
    }

    /// <summary>Adds a hedge that marks the edge of the level: bushes and small trees in a row, low in front and high behind.</summary>
    public static void Hedge(this Scenery scenery, Vector3 from, Vector3 to, float size = 1f, bool trees = false, Color? fruit = null)
    {
        var way = to - from;
        var chance = Scenery.ChanceOf("Hedge", from);
        var step = 1.25f * size;
        for (var along = 0f; along < way.Length; along += step * chance.Range(0.85f, 1.2f))
        {
            var at = from + way.Normalized * along + new Vector3(chance.Range(-0.15f, 0.15f), 0f, chance.Range(-0.2f, 0.2f));
            if (trees && chance.Value < 0.55f) scenery.HoneycombTree(at, size * chance.Range(0.95f, 1.35f), fruit: fruit);
            else scenery.HoneycombBush(at, size * chance.Range(0.85f, 1.2f));
        }
    }

    /// <summary>Adds a gate made of two spools and a ruler, with a flag for the next level.</summary>
    public static void SpoolGate(this Scenery scenery, Vector3 at, float degrees, float width)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.5f };
        foreach (var side in (float[])[-1f, 1f])
        {
            var x = side * width * 0.5f;
            card.At(x, 0f, 0f).Paint(palette.Wood).Cone(12, 0.42f, 0.42f, 0f, 0.14f).Cone(12, 0.2f, 0.2f, 0.14f, 1.5f)
                .Cone(12, 0.42f, 0.42f, 1.5f, 1.64f);
            card.Paint(side < 0f ? palette.Cloth : palette.Water).Cone(12, 0.34f, 0.34f, 0.2f, 1.42f).At(0f, 0f, 0f);
        }

        card.Paint(palette.Gold).Box(new Vector3(-width * 0.5f - 0.5f, 1.66f, -0.18f), new Vector3(width * 0.5f + 0.5f, 1.74f, 0.18f))
            .Paint(palette.Wood);
        for (var x = -width * 0.5f - 0.4f; x < width * 0.5f + 0.45f; x += 0.2f)
            card.Box(new Vector3(x, 1.742f, -0.18f), new Vector3(x + 0.025f, 1.748f, 0.02f));
        var gate = scenery.Place("Spool gate", card, at, degrees);
        foreach (var side in (float[])[-1f, 1f])
        {
            var spool = new SceneObject(side < 0f ? "Left spool" : "Right spool");
            spool.Transform.SetParent(gate.Transform, keepWorldPlacement: false);
            spool.Transform.LocalPosition = new Vector3(side * width * 0.5f, 0f, 0f);
            scenery.Solid(spool, new Vector3(-0.38f, 0f, -0.38f), new Vector3(0.38f, 1.6f, 0.38f));
            scenery.Light.Shade(spool.Transform.Position, 0.9f);
        }
    }
}
