using System;
using System.IO;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds ground and water: floors, paving, steps, ramps, bridges and waves.</summary>
public static class Grounds
{
    /// <summary>
    /// Adds a floor between two corners, with its surface at the height of the upper one and layers of card at its front edge. The hero can
    /// walk up to the edges, and onto an adjacent floor of the same height.
    /// </summary>
    public static SceneObject Floor(this Scenery scenery, string name, Vector3 low, Vector3 high, Color color, bool walk = true)
    {
        (low, high) = (Vector3.Min(low, high), Vector3.Max(low, high));
        var deep = high.y - low.y;
        var card = new Card { Fineness = 0.45f }.Paint(color).Box(low with { y = -deep }, high with { y = 0f });
        Layer(card, scenery, low, high.x, Color.Lerp(color, scenery.Palette.Wood, 0.62f), 0.015f, deep, 0.46f, 0.07f, 1.3f);
        Layer(card, scenery, low, high.x, Color.Lerp(color, scenery.Palette.Foam, 0.12f), 0.035f, deep, 0.15f, 0.09f, 0.34f);
        var thing = scenery.Place(name, card, new Vector3(0f, high.y, 0f));
        var box = thing.Add<BoxCollider>();
        (box.Center, box.Size) = (new Vector3((low.x + high.x) / 2f, -deep / 2f, (low.z + high.z) / 2f), high - low);
        if (walk) scenery.Walkable.Floor(name, 0, new(low.x, high.y, low.z), new(low.x, high.y, high.z), high, new(high.x, high.y, low.z));
        return thing.MadeOf(scenery.Palette.Underfoot);
    }

    /// <summary>
    /// Marks an object as ground and sets its material, which determines the sound of footsteps. Objects can only be used from such ground.
    /// </summary>
    public static SceneObject MadeOf(this SceneObject ground, SubstanceType substance)
    {
        ground.Layer = GameLayers.Surface;
        return ground.SoundsLike(substance);
    }

    /// <summary>Sets only the sound of footsteps, for objects that the hero can walk on but that must stay in their layer.</summary>
    public static SceneObject SoundsLike(this SceneObject ground, SubstanceType substance)
    {
        (ground.Get<Substance>() ?? ground.Add<Substance>()).substance = substance;
        return ground;
    }

    /// <summary>Adds a horizontal rectangle to the navmesh.</summary>
    public static void Walk(this Scenery scenery, string name, float left, float near, float right, float far, float height) =>
        scenery.Walkable.Walk(name, 0, new(left, height, near), new(left, height, far), new(right, height, far), new(right, height, near));

    /// <summary>
    /// Adds rows of paving stones with small gaps. If <paramref name="ragged"/> is above 0, some stones are missing within that distance
    /// from the ends.
    /// </summary>
    public static void Paving(this Scenery scenery, Vector3 low, Vector3 high, float size, Color color, Color accent, float ragged = 0f)
    {
        var random = Scenery.ChanceOf("Paving", low);
        var card = new Card { Fineness = 0.5f };
        var row = 0;
        for (var z = low.z; z < high.z - size * 0.3f; z += size, row++)
        {
            for (var x = low.x - row % 2 * size * 0.6f; x < high.x;)
            {
                var wide = size * random.Range(0.9f, 1.6f);
                float left = Math.Max(x, low.x), right = Math.Min(x + wide, high.x);
                x += wide;
                var rim = Math.Min(left - low.x, high.x - right);
                if (right - left < size * 0.3f || rim < ragged && random.Value < 0.6f - 0.4f * rim / Math.Max(ragged, 0.01f)) continue;
                card.Paint(Color.Lerp(color, accent, random.Value * random.Value))
                    .Box(new Vector3(left + 0.025f, 0f, z + 0.025f),
                        new Vector3(right - 0.025f, 0.022f, Math.Min(z + size, high.z) - 0.025f));
            }
        }

        scenery.Place("Paving", card, new Vector3(0f, high.y, 0f));
    }

    /// <summary>Adds rings of paving stones around a star, for the middle of a square.</summary>
    /// <returns>The object with the star.</returns>
    public static SceneObject Rosette(this Scenery scenery, Vector3 middle, float radius, Color color, Color accent)
    {
        var random = Scenery.ChanceOf("Rosette", middle);
        var star = new Card { Fineness = 0.5f };
        const int rays = 8;
        for (var i = 0; i < rays * 2; i++)
        {
            var (a, b) = (Ray(i * 0.5f, rays), Ray((i + 1) * 0.5f, rays));
            float ra = i % 2 == 0 ? 0.42f : 0.17f, rb = i % 2 == 0 ? 0.17f : 0.42f;
            star.Paint(i % 2 == 0 ? scenery.Palette.Gold : Color.Lerp(scenery.Palette.Gold, accent, 0.5f))
                .Side(Vector3.Up * 0.03f, a * (ra * radius) + Vector3.Up * 0.03f, b * (rb * radius) + Vector3.Up * 0.03f);
        }

        var card = new Card { Fineness = 0.5f };
        for (var ring = 0; ring < 4; ring++)
        {
            float inner = radius * (0.46f + ring * 0.14f), outer = inner + radius * 0.125f;
            var count = 14 + ring * 5;
            for (var i = 0; i < count; i++)
            {
                Vector3 a = Ray(i + 0.06f + ring * 0.5f, count), b = Ray(i + 0.94f + ring * 0.5f, count), up = Vector3.Up * 0.025f;
                card.Paint(Color.Lerp(ring == 1 ? accent : color, accent, random.Value * 0.35f))
                    .Side(a * inner + up, a * outer + up, b * outer + up, b * inner + up);
            }
        }

        scenery.Place("Rosette", card, middle);
        return scenery.Place("Star of stones", star, middle);
    }

    /// <summary>
    /// Adds a flight of steps. <paramref name="foot"/> is the middle of its bottom edge, <paramref name="top"/> the middle of its top edge.
    /// </summary>
    public static void Steps(this Scenery scenery, string name, Vector3 foot, Vector3 top, float width, int count)
    {
        if (top.y < foot.y) (foot, top) = (top, foot);
        Vector3 way = top - foot, ahead = new Vector3(way.x, 0f, way.z).Normalized;
        var degrees = MathF.Atan2(ahead.x, ahead.z) * 180f / MathF.PI;
        float depth = new Vector2(way.x, way.z).Length / count, rise = way.y / count;
        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < count; i++)
        {
            card.Paint(Color.Lerp(scenery.Palette.Path, scenery.Palette.Stone, 0.25f + 0.2f * (i % 2)))
                .Box(new Vector3(-width / 2f, -0.7f, i * depth), new Vector3(width / 2f, (i + 0.5f) * rise, (i + 1) * depth + 0.02f));
        }

        // Adds stone borders on both sides of the steps.
        foreach (var side in (float[])[-1f, 1f])
        {
            float x = side * (width / 2f + 0.09f);
            card.Paint(scenery.Palette.Stone);
            for (var i = 0; i < count; i += 2)
                card.Box(new Vector3(x - 0.09f, -0.7f, i * depth),
                    new Vector3(x + 0.09f, (i + 2) * rise + 0.12f, Math.Min(i + 2, count) * depth));
        }

        var thing = scenery.Place(name, card, foot, degrees);
        Slope(scenery, thing, foot, top, width);
    }

    /// <summary>
    /// Adds a plank bridge with railings and an arch. The positions are at the middle of its ends, which can have different heights.
    /// </summary>
    public static void Bridge(this Scenery scenery, string name, Vector3 from, Vector3 to, float width)
    {
        var random = Scenery.ChanceOf("Bridge", from);
        var way = to - from;
        var length = new Vector2(way.x, way.z).Length;
        var degrees = MathF.Atan2(way.x, way.z) * 180f / MathF.PI;
        var card = new Card { Fineness = 0.5f };
        var planks = (int)(length / 0.26f);
        float Height(float z) => way.y * z / length;
        for (var i = 0; i < planks; i++)
        {
            float near = i * length / planks, far = (i + 0.9f) * length / planks, y = Height((near + far) / 2f),
                jut = random.Range(0f, 0.07f);
            card.Paint(Color.Lerp(scenery.Palette.Wood, scenery.Palette.Path, random.Value * 0.45f))
                .Box(new Vector3(-width / 2f - jut, y - 0.1f, near), new Vector3(width / 2f + 0.07f - jut, y + 0.015f, far));
        }

        foreach (var side in (float[])[-1f, 1f])
        {
            var x = side * (width / 2f + 0.02f);
            card.Paint(scenery.Palette.Cloth);
            const int posts = 4;
            for (var i = 0; i <= posts; i++)
            {
                var z = length * i / posts;
                card.Block(x, Height(z) - 0.25f, z, 0.11f, 0.80f, 0.11f);
            }

            card.Paint(scenery.Palette.Gold);
            for (var i = 0; i < posts; i++)
                card.Beam(new Vector3(x, Height(length * i / posts) + 0.5f, length * i / posts),
                    new Vector3(x, Height(length * (i + 1) / posts) + 0.5f, length * (i + 1) / posts), 0.08f);
        }

        var thing = scenery.Place(name, card, from, degrees);
        Slope(scenery, thing, from, to, width);
    }

    /// <summary>Adds water as in a paper theatre: rows of waves that slide against each other.</summary>
    public static void Water(this Scenery scenery, Vector3 low, Vector3 high, int rows)
    {
        scenery.Keep(scenery.Place("Water", new Card { Fineness = 0.6f }.Paint(scenery.Palette.Water)
            .Box(low with { y = low.y - high.y }, high with { y = 0f }), new Vector3(0f, high.y, 0f)), scenery.Waves);
        for (var row = 0; row < rows; row++)
        {
            var share = (row + 0.5f) / rows;
            const float wave = 0.62f, reach = 0.5f;
            var count = (int)((high.x - low.x + 2f * reach) / wave * 4f) + 1;
            var edge = new Vector2[count];
            for (var i = 0; i < count; i++)
                edge[i] = new Vector2(low.x - reach + i * wave / 4f, 0.14f + 0.09f * (i % 4 == 0 ? -0.4f : i % 4 == 2 ? 1f : 0.45f));
            var card = new Card()
                .Paint(Color.Lerp(Color.Lerp(scenery.Palette.Water, scenery.Palette.Foam, 0.75f), scenery.Palette.Water, share))
                .Skyline(0.05f, -0.1f, edge);
            // Each strip of waves is tilted back, so that its face is visible from above.
            var strip = scenery.Place("Waves", card, new Vector3(0f, high.y, low.z + (high.z - low.z) * share));
            strip.Transform.LocalRotation = Quaternion.Euler(38f, 0f, 0f);
            scenery.Keep(strip, scenery.Waves);
            var sway = strip.Add<Swaying>();
            sway.way = new Vector3(row % 2 == 0 ? 0.3f : -0.3f, 0.02f, 0f);
            sway.seconds = 4.5f;
            sway.phase = row * 0.13f;
        }
    }

    /// <summary>Adds a folded paper boat that floats on water.</summary>
    public static void Boat(this Scenery scenery, Vector3 at, float degrees, float size, Color color, Transform? under = null)
    {
        Vector3 P(float x, float y, float z) => new Vector3(x, y, z) * size;
        var card = new Card { Fineness = 0.5f };
        foreach (var side in (float[])[-1f, 1f])
        {
            Vector3 bow = P(0.9f, 0.42f, 0f), stern = P(-0.9f, 0.42f, 0f), keelA = P(0.42f, 0f, 0.06f * side),
                keelB = P(-0.42f, 0f, 0.06f * side), rim = P(0f, 0.30f, 0.36f * side);
            void Sheet(Vector3 a, Vector3 b, Vector3 c)
            {
                // Each side is added twice, facing both ways, because the open hull shows its inside too.
                card.Side(a, b, c).Side(a, c, b);
            }

            card.Paint(color);
            Sheet(stern, rim, keelB);
            Sheet(keelB, rim, keelA);
            Sheet(keelA, rim, bow);
            card.Paint(Color.Lerp(color, Color.White, 0.4f));
            Sheet(P(-0.36f, 0.26f, 0.12f * side), P(0f, 0.86f, 0f), P(0.36f, 0.26f, 0.12f * side));
        }

        var sway = scenery.Place("Boat", card, at, degrees, under).Add<Swaying>();
        sway.way = new Vector3(0.12f, 0.03f, 0f);
        sway.degrees = new Vector3(3f, 0f, 5f);
        sway.seconds = 4.5f;
    }

    /// <summary>Adds a sheet that hangs down in front of a floor's edge. Its lower edge is wavy.</summary>
    private static void Layer(Card card, Scenery scenery, Vector3 low, float right, Color color, float ahead, float deepest, float hang,
        float wave, float length)
    {
        var random = Scenery.ChanceOf("Layer", low);
        if (hang + wave > deepest) return;
        var count = Math.Max(1, (int)((right - low.x) / length));
        card.Paint(color);
        for (var i = 0; i < count; i++)
        {
            float a = low.x + (right - low.x) * i / count, b = low.x + (right - low.x) * (i + 1) / count,
                down = hang + wave * random.Range(0.4f, 1f);
            card.At(0f, 0f, low.z - ahead)
                .Cutout(0.015f, new(a, -0.03f), new(b, -0.03f), new(b, -hang + wave), new((a + b) / 2f, -down), new(a, -hang + wave));
        }

        card.At(0f, 0f, 0f);
    }

    /// <summary>
    /// Makes a slope or a flat surface walkable. <paramref name="from"/> and <paramref name="to"/> are the middles of its two ends, where
    /// the navmesh joins the adjacent floors.
    /// </summary>
    internal static void Crossing(this Scenery scenery, SceneObject thing, Vector3 from, Vector3 to, float width) =>
        Slope(scenery, thing, from, to, width);

    private static void Slope(Scenery scenery, SceneObject thing, Vector3 from, Vector3 to, float width)
    {
        var way = to - from;
        var aside = Vector3.Cross(Vector3.Up, new Vector3(way.x, 0f, way.z).Normalized);
        Vector3[] corners = [from - aside * (width / 2f), to - aside * (width / 2f), to + aside * (width / 2f),
            from + aside * (width / 2f)];
        var floor = new Mesh(thing.Name + " floor")
        {
            Vertices = Array.ConvertAll(corners, thing.Transform.InverseTransformPoint), Triangles = [0, 1, 2, 0, 2, 3]
        };
        thing.Add<MeshCollider>().Mesh = floor;
        thing.Add<NavigatableCollider>();
        thing.MadeOf(SubstanceType.Wood);
        var inner = aside * (width / 2f - scenery.Walkable.Clearance);
        if (width <= 2f * scenery.Walkable.Clearance)
            throw new InvalidDataException(
                $"\"{thing.Name}\" is too narrow to walk on: {width} m. It must be wider than {2f * scenery.Walkable.Clearance} m.");
        var walkable = scenery.Walkable;
        walkable.Walk(thing.Name, 0, from - inner, to - inner, to + inner, from + inner);
        // Removes the navmesh of floors below this surface, and connects its ends with the adjacent floors.
        Vector2 Flat(Vector3 corner) => new(corner.x, corner.z);
        walkable.Block(thing.Name, Math.Min(from.y, to.y) - 0.1f, Math.Max(from.y, to.y) - 0.1f, Flat(corners[0]), Flat(corners[1]),
            Flat(corners[2]), Flat(corners[3]));
        var step = new Vector3(way.x, 0f, way.z).Normalized * (2f * walkable.Clearance);
        walkable.Doorstep(thing.Name, from - inner - step, from - inner, from + inner, from + inner - step);
        walkable.Doorstep(thing.Name, to - inner, to - inner + step, to + inner + step, to + inner);
    }

    private static Vector3 Ray(float index, int count)
    {
        var (sin, cos) = MathF.SinCos(index * MathF.Tau / count);
        return new Vector3(sin, 0f, cos);
    }
}
