using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>Builds the props of the pond: a brass oak, lily pads, reeds that can be played, and rain.</summary>
internal static class PondParts
{
    private static readonly Color Brass = new(0.93f, 0.70f, 0.28f), DeepBrass = new(0.62f, 0.38f, 0.18f), Leaf = new(1f, 0.86f, 0.42f);

    /// <summary>Adds an oak made from a brass instrument: a horn as its trunk, valves as knots, and a crown of thin leaves.</summary>
    public static void BrassOak(this Scenery scenery, Vector3 at)
    {
        var card = new Card { Fineness = 0.6f }.Paint(DeepBrass).Cone(12, 1.25f, 0.62f, 0f, 0.8f).Paint(Brass)
            .Cone(12, 0.62f, 0.42f, 0.8f, 3.4f);
        foreach (var y in (float[])[1.1f, 1.7f, 2.3f])
            card.Paint(Leaf).Cone(12, 0.62f, 0.62f, y, y + 0.1f).Paint(DeepBrass).Block(0f, y - 0.08f, -0.62f, 0.24f, 0.24f, 0.2f);
        foreach (var (x, y) in ((float, float)[])[(-1.9f, 3.9f), (1.9f, 3.9f), (-0.9f, 4.4f), (1f, 4.5f)])
            card.Paint(Brass).Beam(new Vector3(0f, 2.9f, 0f), new Vector3(x, y, 0f), 0.26f);
        var oak = scenery.Place("Oak", card, at).Mirrored();
        scenery.Solid(oak, new Vector3(-1f, 0f, -0.8f), new Vector3(1f, 4f, 0.8f));

        var crown = new Card { Fineness = 0.9f };
        foreach (var (x, y, z, radius) in ((float, float, float, float)[])[(0f, 5.5f, 0.4f, 1.7f), (-1.9f, 4.7f, 0f, 1.25f),
            (1.9f, 4.7f, 0f, 1.25f), (-0.9f, 6.3f, 0.6f, 1.1f), (1f, 6.4f, 0.6f, 1.1f)])
            crown.Ball(new Vector3(x, y, z), radius, Leaf, Brass, 0.85f);
        scenery.Place("Crown", crown, at).Mirrored();
        scenery.Light.Shade(at, 2.6f, 0.6f);
    }

    /// <summary>
    /// Adds a signpost with a symbol of the destination: a flower with many petals for the flower clock, or four sails for the mill.
    /// </summary>
    public static void Signpost(this Scenery scenery, string name, Vector3 at, int petals)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.4f }.Paint(palette.Wood).Block(0f, 0f, 0f, 0.12f, 1.5f, 0.12f).Paint(palette.Path)
            .Box(new Vector3(-0.55f, 0.95f, -0.12f), new Vector3(0.55f, 2f, -0.06f));
        for (var petal = 0; petal < petals; petal++)
            card.At(new Vector3(0f, 1.47f, -0.14f), Quaternion.AngleAxis(petal * 360f / petals, Vector3.Forward)).Paint(palette.Cloth)
                .Cutout(0.01f, new(-0.05f, 0.08f), new(petals > 4 ? -0.09f : -0.05f, 0.42f), new(petals > 4 ? 0.09f : 0.15f, 0.42f),
                    new(0.05f, 0.08f));
        card.At(new Vector3(0f, 1.47f, -0.16f), Quaternion.Euler(-90f, 0f, 0f)).Paint(palette.Gold).Cone(10, 0.13f, 0.13f, 0f, 0.02f);
        scenery.Solid(scenery.Place(name, card, at), new Vector3(-0.15f, 0f, -0.15f), new Vector3(0.15f, 1.5f, 0.15f));
        scenery.Light.Shade(at, 0.6f);
    }

    /// <summary>Adds an acorn cup on a stalk. The hero can put any acorn into it, but can't take it out again.</summary>
    public static Socket AcornCup(this Scenery scenery, string name, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Paint(DeepBrass).Cone(8, 0.1f, 0.08f, 0f, 0.34f).Paint(Brass)
            .Cone(10, 0.14f, 0.44f, 0.3f, 0.6f)
            .Paint(Leaf).Cone(10, 0.46f, 0.46f, 0.56f, 0.62f).Paint(Color.Lerp(DeepBrass, Color.Black, 0.4f))
                .Cone(10, 0.36f, 0.36f, 0.62f, 0.63f);
        var cup = scenery.Place(name, card, at);
        scenery.Solid(cup, new Vector3(-0.35f, 0f, -0.35f), new Vector3(0.35f, 0.6f, 0.35f));
        var socket = cup.Takes(new Vector3(0f, 0.5f, 0f), new Vector3(0f, 0f, -0.85f), "OBJECT_ACORNCUP", givesBack: false,
            [InventoryItemType.NUT]);
        socket.Filled.Then(cup.Voice("TreeTakes").Play.After(0.3f));
        return socket;
    }

    /// <summary>
    /// Adds the hero's future companion, a folded paper lamp that sleeps in a cup. It wakes up when the hero knocks, and then
    /// shows him the way to the first acorn.
    /// </summary>
    /// <returns>The order that wakes the lamp.</returns>
    public static Order SleepingLamp(this Scenery scenery, Vector3 at, SceneObject companion)
    {
        var bed = new Card { Fineness = 0.4f }.Paint(DeepBrass).Cone(8, 0.1f, 0.08f, 0f, 0.5f).Paint(Brass)
            .Cone(10, 0.12f, 0.34f, 0.46f, 0.7f);
        scenery.Solid(scenery.Place("Bed of the lamp", bed, at), new Vector3(-0.3f, 0f, -0.3f), new Vector3(0.3f, 0.7f, 0.3f));
        var folded = new Card { Fineness = 0.3f };
        for (var fold = 0; fold < 4; fold++)
            folded.Paint(fold % 2 == 0 ? new Color(1f, 0.90f, 0.62f) : new Color(0.94f, 0.72f, 0.40f))
                .Cone(12, 0.26f, 0.22f, fold * 0.05f, fold * 0.05f + 0.045f);
        folded.Paint(scenery.Palette.Cloth).Cone(12, 0.27f, 0.1f, 0.2f, 0.27f);
        var sleeper = scenery.Place("Sleeper", folded, at + Vector3.Up * 0.68f);
        var breathes = sleeper.Add<Swaying>();
        (breathes.way, breathes.seconds) = (new Vector3(0f, 0.025f, 0f), 2.88f);
        var looks = sleeper.Add<RendererPingable>();
        looks.active = true;

        var used = sleeper.Add<UseableRelay>();
        used.useType = UseType.Knock;
        Starters.Reach(sleeper, new Vector3(0f, -0.68f, -0.85f), "OBJECT_SLEEPER", "ACTION_KNOCK");
        var use = sleeper.Add<UsePingable>();
        use.useable = used;
        var wakes = Machine.Part<PingableRelay>(null, "The lamp wakes");
        new Signal(used.activations).Then(Order.To(wakes).After(0.5f));
        Machine.Part<AcornGuide>(null, "The lamp shows the acorn");
        new Signal(wakes.targets).Then(Order.Switch(wakes, false).After(0.1f), Order.Switch(looks, false), Order.Switch(use, false),
            sleeper.Voice("LampOn").Play, sleeper.Voice("HintPop").Play.After(0.3f), LittleLamp.ComesLater(companion),
            companion.Mutters(Sounds.LampFright).After(0.2f), companion.Mutters(Sounds.LampTalk).After(1.1f));
        return Order.To(wakes);
    }

    /// <summary>Adds a dragonfly on a thread, which flies around one position.</summary>
    public static void Dragonfly(this Scenery scenery, Vector3 at, Color color)
    {
        var card = new Card { Fineness = 0.3f }.Paint(color).Beam(new Vector3(-0.32f, 0f, 0f), new Vector3(0.2f, 0f, 0f), 0.05f)
            .Ball(new Vector3(0.26f, 0f, 0f), 0.07f, color, color).Paint(new Color(0.86f, 0.96f, 1f));
        foreach (var side in (float[])[-1f, 1f])
            foreach (var x in (float[])[0.02f, 0.16f])
                card.Side(new(x, 0.02f, 0f), new(x - 0.1f, 0.08f, side * 0.34f), new(x + 0.06f, 0.08f, side * 0.36f))
                    .Side(new(x, 0.02f, 0f), new(x + 0.06f, 0.08f, side * 0.36f), new(x - 0.1f, 0.08f, side * 0.34f));
        var darts = scenery.Place("Dragonfly", card.String(new Vector3(0f, 0.05f, 0f)), at).Mirrored().Add<PositionCurve>();
        Curve Way(float reach, float ahead) => new(new CurveKey(0f, 0f), new CurveKey(1f + ahead, 0f), new CurveKey(1.25f + ahead, reach),
            new CurveKey(3.2f, reach), new CurveKey(3.5f, -reach * 0.6f), new CurveKey(5f, -reach * 0.6f), new CurveKey(5.3f, 0f),
                new CurveKey(7f, 0f))
            { wrapAfter = CurveWrap.Loop };
        darts.xTranslation = Way(1.3f, 0f);
        darts.yTranslation = Way(0.25f, 0.2f);
        darts.zTranslation = Way(0.5f, 0.4f);
        darts.useRandomTimeOffset = true;
        darts.timeOffset = at.x;
    }

    /// <summary>Adds a clump of reeds with brown heads near the camera.</summary>
    public static void Rushes(this Scenery scenery, Vector3 at)
    {
        var chance = Scenery.ChanceOf("Rushes", at);
        var card = new Card { Fineness = 0.6f };
        for (var i = 0; i < 7; i++)
        {
            float x = (i - 3) * 0.16f + chance.Range(-0.06f, 0.06f), up = chance.Range(0.5f, 1.05f), lean = (i - 3) * 0.07f;
            card.At(x, 0f, chance.Range(-0.15f, 0.15f)).Paint(Color.Lerp(scenery.Palette.Leaves, scenery.Palette.Ground,
                chance.Value * 0.7f))
                .Side(new(-0.045f, 0f, 0f), new(lean, up, 0f), new(0.045f, 0f, 0f));
            if (i % 3 == 1) card.Paint(scenery.Palette.Wood).Block(lean * 0.8f, up * 0.85f, 0f, 0.08f, 0.24f, 0.08f);
        }

        scenery.Place("Rushes", card, at);
    }

    /// <summary>Adds pale stones along a shore, which hide the straight edge of the ground.</summary>
    /// <param name="ways">Positions at which a path crosses the shore. There are no stones there.</param>
    public static void Pebbles(this Scenery scenery, Vector3 low, Vector3 high, params Vector3[] ways)
    {
        const float gap = 1.1f;
        var chance = Scenery.ChanceOf("Pebbles", low);
        var card = new Card { Fineness = 0.5f };
        Vector3[] corners = [low, low with { z = high.z }, high, high with { z = low.z }];
        for (var side = 0; side < 4; side++)
        {
            Vector3 from = corners[side] with { y = 0f }, way = (corners[(side + 1) % 4] - corners[side]) with { y = 0f };
            for (var along = 0f; along < way.Length; along += chance.Range(0.45f, 0.85f))
            {
                var size = chance.Range(0.16f, 0.36f);
                var at = from + way.Normalized * along;
                if (Array.Exists(ways, crossing => (crossing - at).Length < gap)) continue;
                card.Paint(Color.Lerp(scenery.Palette.Stone, scenery.Palette.Path, chance.Value))
                    .At(at.x + chance.Range(-0.12f, 0.12f), -0.16f, at.z + chance.Range(-0.12f, 0.12f))
                    .Cone(6, size, size * 0.6f, 0f, size * 0.75f, chance.Range(0f, 60f));
            }
        }

        scenery.Place("Pebbles", card.At(0f, 0f, 0f), default);
    }

    /// <summary>Adds land behind an island, with a path that leads over a knoll and out of sight, so that players see an exit.</summary>
    /// <param name="at">Position at which the path leaves the island.</param>
    public static void WayOverKnoll(this Scenery scenery, string name, Vector3 at, Color color)
    {
        const float reach = 1.2f, high = 1.2f, half = 3.8f, path = 0.75f;
        Vector3 low = at + new Vector3(-1.3f, 0f, 0f), far = at + new Vector3(1.3f, 0f, reach);
        scenery.Floor(name, low with { y = -1.4f }, far, scenery.Palette.Ground, walk: false);
        scenery.Pebbles(low, far, at, at + Vector3.Forward * reach);
        var edge = new Vector2[17];
        for (var i = 0; i < edge.Length; i++)
        {
            var x = i / 8f - 1f;
            edge[i] = new Vector2(x * half, high * (1f - x * x) - 0.3f * x * x);
        }

        var card = new Card { Fineness = 1f }.Paint(color).Skyline(0.1f, -1.4f, edge)
            .Paint(Color.Lerp(scenery.Palette.Path, Color.White, 0.25f));
        (Vector3 left, Vector3 right) = (new(-path, 0f, -0.03f), new(path, 0f, -0.03f));
        for (var i = 1; i <= 8; i++)
        {
            float up = i / 8f, middle = 0.5f * MathF.Sin(up * 4.4f), wide = path * (1f - 0.8f * up);
            Vector3 nextLeft = new(middle - wide, up * high, -0.03f), nextRight = new(middle + wide, up * high, -0.03f);
            card.Side(left, nextLeft, nextRight, right);
            (left, right) = (nextLeft, nextRight);
        }

        scenery.Place("Knoll", card, at + Vector3.Forward * reach);
    }

    /// <summary>Adds wet sand with a rounded edge around a shore.</summary>
    public static void Beach(this Scenery scenery, Vector3 low, Vector3 high)
    {
        const int corners = 64;
        var chance = Scenery.ChanceOf("Beach", low);
        Vector3 middle = (low + high) * 0.5f, half = (high - low) * 0.5f;
        var card = new Card { Fineness = 0.8f };
        Color shallow = Color.Lerp(scenery.Palette.Water, scenery.Palette.Foam, 0.7f),
            sand = Color.Lerp(scenery.Palette.Path, scenery.Palette.Wood, 0.12f);
        Span<Vector3> shore = stackalloc Vector3[corners];
        foreach (var (reach, lift, color) in ((float, float, Color)[])[(1.15f, -0.15f, shallow), (0.7f, -0.11f, sand)])
        {
            for (var i = 0; i < corners; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
                // Distance from the centre of the rectangular ground to its edge, in the current direction. The sand extends a little
                // beyond the edge.
                var rim = 1f / Math.Max(MathF.Abs(sin) / half.x, MathF.Abs(cos) / half.z);
                var at = new Vector3(sin, 0f, cos) * rim;
                var outwards = new Vector3(Math.Clamp(sin * 3f, -1f, 1f), 0f, Math.Clamp(cos * 3f, -1f, 1f));
                shore[i] = middle + at + outwards * (reach * chance.Range(0.6f, 1f)) + Vector3.Up * lift;
            }

            card.Paint(color);
            for (var i = 0; i < corners; i++) card.Side(middle + Vector3.Up * lift, shore[i], shore[(i + 1) % corners]);
        }

        scenery.Place("Beach", card, default);
    }

    /// <summary>Adds a willow, whose crown hangs down to the water in strips of tissue paper.</summary>
    public static void Willow(this Scenery scenery, Vector3 at, float size)
    {
        const int strips = 26;
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("Willow", at);
        Color deep = Color.Lerp(palette.Leaves, palette.Ground, 0.25f), fresh = new(0.70f, 0.84f, 0.42f);
        var trunk = new Card { Fineness = 0.6f }.Paint(palette.Wood).Cone(7, 0.26f * size, 0.15f * size, 0f, 1.9f * size)
            .Ball(new Vector3(0f, 2.35f * size, 0f), 1.15f * size, Color.Lerp(deep, fresh, 0.45f), deep, 0.72f);
        var tree = scenery.Place("Willow", trunk, at).Mirrored();
        scenery.Solid(tree, new Vector3(-0.25f, 0f, -0.25f), new Vector3(0.25f, 2f, 0.25f));
        scenery.Light.Shade(at, 1.7f * size);
        var hair = new Card();
        for (var row = 0; row < 2; row++)
            for (var i = 0; i < strips; i++)
            {
                var (sin, cos) = MathF.SinCos((i + row * 0.5f) * MathF.Tau / strips);
                float outwards = (1.22f - row * 0.3f) * size, top = (2.45f + row * 0.25f) * size, long_ = chance.Range(1.1f, 1.75f) * size;
                hair.Paint(Color.Lerp(deep, fresh, chance.Range(0.2f, 1f))).At(sin * outwards, top, cos * outwards * 0.8f)
                    .Side(new(-0.13f, 0f, 0f), new(0.13f, 0f, 0f), new(0.1f, -long_ * 0.7f, -0.05f), new(0f, -long_, -0.05f),
                        new(-0.1f, -long_ * 0.7f, -0.05f));
            }

        scenery.Keep(scenery.Place("Willow's hair", hair.At(0f, 0f, 0f), at), scenery.Blades);
    }

    /// <summary>Adds willow branches in the upper corners of the screen.</summary>
    public static void WillowBranches(this Scenery scenery)
    {
        Color dark = new(0.10f, 0.32f, 0.32f), light = new(0.22f, 0.48f, 0.38f);
        scenery.Corners((card, side, chance) =>
        {
            for (var i = 0; i < 9; i++)
            {
                var x = -side * (0.1f + i * 0.42f);
                var long_ = (3.1f - i * 0.3f) * chance.Range(0.75f, 1.1f);
                card.At(x, 0.2f, 0f).Paint(dark).Cutout(0f, new(-0.02f, -long_), new(-0.02f, 0f), new(0.02f, 0f), new(0.02f, -long_));
                for (var y = 0.1f; y < long_; y += 0.2f)
                    card.Paint(Color.Lerp(dark, light, chance.Value)).Leaf(new Vector3(x, 0.2f - y, -0.05f - 0.01f * i),
                        -90f + ((int)(y * 5f) % 2 == 0 ? 34f : -34f), 0.42f, 0.16f);
            }
        });
    }

    /// <summary>Adds a wooden jetty that reaches into the water. It must touch the shore, so that the hero can walk onto it.</summary>
    public static void Jetty(this Scenery scenery, string name, Vector3 low, Vector3 high)
    {
        scenery.Floor(name, low with { y = -0.14f }, high with { y = 0f }, scenery.Palette.Wood);
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(scenery.Palette.Wood, Color.Black, 0.3f));
        foreach (var x in (float[])[low.x + 0.1f, high.x - 0.1f])
            foreach (var z in (float[])[low.z + 0.1f, high.z - 0.1f])
                card.Block(x, -0.6f, z, 0.16f, 0.85f, 0.16f);
        scenery.Place($"{name} posts", card, default);
    }

    public static SceneObject LilyPad(this Scenery scenery, Vector3 at, float size, bool blooms)
    {
        var green = Color.Lerp(scenery.Palette.Leaves, scenery.Palette.Ground, Scenery.ChanceOf("Lily", at).Value * 0.7f);
        var card = new Card { Fineness = 0.5f }.Paint(green).Cone(9, size, size * 0.92f, 0f, 0.05f, 20f);
        if (blooms)
            for (var petal = 0; petal < 6; petal++)
                card.Paint(petal % 2 == 0 ? scenery.Palette.Cloth : scenery.Palette.Gold).At(0f, 0.05f, 0f, petal * 60f)
                    .Side(new(-0.09f, 0f, 0.04f), new(0f, 0.26f, 0.32f), new(0.09f, 0f, 0.04f));
        var floats = new SceneObject("Lily pad") { Transform = { Position = at } };
        // The lily pad rotates a little as it rises and sinks.
        var pad = scenery.Place("Leaf", card, default, 0f, floats.Transform);
        pad.Add<RotationFromWorldPos>().worldPosAxis = Axis.YAxis;
        pad.Get<RotationFromWorldPos>()!.rotationMultiplier = 900f;
        var sway = floats.Add<Swaying>();
        sway.way = new Vector3(0.14f, 0.015f, 0.05f);
        sway.seconds = 5.5f;
        sway.phase = at.x * 0.13f;
        return pad;
    }

    /// <summary>Adds a reed that plays a note when the hero hits it. The shorter the reed, the higher the note.</summary>
    public static Target Reed(this Scenery scenery, string name, Vector3 at, float height, string sound)
    {
        var card = new Card { Fineness = 0.5f }.Paint(scenery.Palette.Leaves).Cone(6, 0.09f, 0.06f, 0f, height).Paint(scenery.Palette.Wood)
            .Cone(7, 0.15f, 0.12f, height, height + 0.42f);
        card.Paint(scenery.Palette.Ground).At(0.1f, 0f, 0f).Side(new(0f, 0f, 0f), new(0.28f, height * 0.8f, 0f), new(0.1f, 0f, 0f))
            .Side(new(0f, 0f, 0f), new(0.1f, 0f, 0f), new(0.28f, height * 0.8f, 0f));
        var reed = scenery.Place(name, card, at);
        var target = scenery.Strikeable(reed, new Vector3(0f, 0.9f, 0f), new Vector3(0.5f, 1.8f, 0.5f), StrikeEffect2.ParticleDust);
        target.Struck.Then(reed.Voice(sound).Play);
        return target;
    }

    /// <summary>Creates rain, which falls while it is switched on.</summary>
    public static ParticleSystemPingable Rain(this Scenery scenery, Vector3 middle, Vector3 size)
    {
        var drops = new SceneObject("Rain") { Transform =
        {
            Position = middle + Vector3.Up * size.y, Rotation = Quaternion.Euler(90f, 0f, 0f)
        } }.Add<ParticleSystem>();
        drops.Shape = ParticleShape.Box(new Vector3(size.x, size.z, 0.2f));
        drops.StartSpeed = 9f;
        drops.StartLifetime = size.y / 9f;
        drops.EmissionRate = size.x * size.z * 1.1f;
        drops.MaxParticles = 900;
        drops.StartSize = new ParticleNumber(0.5f, 0.8f);
        // The raindrops have two colours: pale drops are visible in front of the water, dark ones in front of the meadow.
        drops.StartColor = new ParticleColor(new Color(0.9f, 0.97f, 1f, 0.95f), new Color(0.16f, 0.36f, 0.62f, 0.9f));
        drops.Renderer.SharedMaterial = CutPaper.Material("Drop", static (x, y) => 0.5f - MathF.Abs(x) * 6f - MathF.Abs(y) * 0.55f);
        drops.PlayOnCreation = false;
        var rain = drops.Object.Add<ParticleSystemPingable>();
        return rain;
    }
}
