using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds buildings and their parts: houses, mills, walls, pillars, doors and lanterns. Fronts face -z.</summary>
public static class Buildings
{
    /// <summary>Adds a house with a folded roof, lit windows, a door and a chimney.</summary>
    public static SceneObject House(this Scenery scenery, string name, Vector3 at, float degrees, Vector3 size, int look,
        bool gableAhead = true)
    {
        var palette = scenery.Palette;
        Color wall = palette.Walls[look % palette.Walls.Length], roof = palette.Roofs[look % palette.Roofs.Length],
            beam = Color.Lerp(palette.Wood, wall, 0.15f);
        float half = size.x / 2f, deep = size.z / 2f, rise = size.x * 0.62f;
        var card = new Card { Fineness = 0.6f };
        card.Paint(Color.Lerp(palette.Stone, wall, 0.2f))
            .Box(new Vector3(-half - 0.05f, 0f, -deep - 0.05f), new Vector3(half + 0.05f, 0.22f, deep + 0.05f));
        card.Paint(wall).Box(new Vector3(-half, 0.2f, -deep), new Vector3(half, size.y, deep));

        if (gableAhead)
        {
            card.Paint(wall).At(0f, 0f, -deep).Cutout(0.08f, new(-half, size.y), new(0f, size.y + rise), new(half, size.y));
            card.At(0f, 0f, deep - 0.08f).Cutout(0.08f, new(-half, size.y), new(0f, size.y + rise), new(half, size.y));
            card.At(0f, 0f, 0f);
            Roof(card, roof, half, deep, size.y, rise);
            card.Paint(beam).At(0f, 0f, -deep - 0.03f)
                .Cutout(0.05f, new(-half, size.y - 0.06f), new(-half, size.y + 0.04f), new(half, size.y + 0.04f),
                    new(half, size.y - 0.06f));
            foreach (var x in (float[])[-1f, 1f])
                card.Cutout(0.05f, new(x * half * 0.62f - 0.04f, size.y), new(x * half * 0.36f - 0.04f, size.y + rise * 0.55f),
                    new(x * half * 0.36f + 0.04f, size.y + rise * 0.55f), new(x * half * 0.62f + 0.04f, size.y));
        }
        else
        {
            card.At(0f, 0f, 0f, 90f);
            Roof(card, roof, deep, half, size.y, rise * 0.8f);
            card.Paint(wall);
            card.Cutout(0f, new(-deep, size.y), new(0f, size.y + rise * 0.8f), new(deep, size.y));
        }

        // Adds the front: beams, a door on one side, and windows in the remaining space.
        var front = -deep - 0.03f;
        card.Paint(beam).At(0f, 0f, front);
        foreach (var x in (float[])[-half + 0.05f, half - 0.05f])
            card.Cutout(0.03f, new(x - 0.05f, 0.2f), new(x - 0.05f, size.y), new(x + 0.05f, size.y), new(x + 0.05f, 0.2f));
        if (size.y > 2f) card.Cutout(0.03f, new(-half, 1.30f), new(-half, 1.38f), new(half, 1.38f), new(half, 1.30f));
        var doorX = look % 2 == 0 ? -half * 0.45f : half * 0.45f;
        Door(card.At(doorX, 0f, front - 0.06f), palette, palette.Roofs[(look + 1) % palette.Roofs.Length]);
        card.At(0f, 0f, front);
        foreach (var (x, y, wide, high) in Windows(size, look, gableAhead)) Window(card, palette, beam, x, y, wide, high);

        card.At(0f, 0f, 0f).Paint(palette.Stone).Block(half * 0.5f, size.y + rise * 0.2f, deep * 0.4f, 0.30f, rise * 0.85f, 0.30f);
        card.Paint(palette.Cloth).Block(half * 0.5f, size.y + rise * 1.05f, deep * 0.4f, 0.38f, 0.08f, 0.38f);

        var thing = scenery.Place(name, card, at, degrees);
        scenery.Solid(thing, new Vector3(-half, 0f, -deep), new Vector3(half, size.y, deep));
        scenery.Light.Shade(at, Math.Max(half, deep) * 1.55f, 0.7f);
        // Adds the light that falls from the windows onto the street in front of the house.
        scenery.Light.Lamp(thing.Transform.TransformPoint(new Vector3(-doorX, 0.8f, -deep - 0.5f)), 2.1f, palette.Lamp, 0.85f);
        return thing;
    }

    /// <summary>Adds shutters that close all windows of a house created with the same size and look, for scenes at night.</summary>
    public static SceneObject Shutters(this Scenery scenery, SceneObject house, Vector3 size, int look)
    {
        var palette = scenery.Palette;
        var color = Color.Lerp(palette.Roofs[(look + 1) % palette.Roofs.Length], palette.Wood, 0.4f);
        var card = new Card { Fineness = 0.6f };
        foreach (var (x, y, wide, high) in Windows(size, look, gableAhead: true))
            foreach (var side in (float[])[-1f, 1f])
            {
                var (middle, half) = (x + side * wide * 0.27f, wide * 0.25f);
                card.At(middle, y, -size.z / 2f - 0.09f).Paint(color).Cutout(0.03f, new(-half, -0.03f), new(-half, high + 0.03f),
                    new(half, high + 0.03f), new(half, -0.03f)).Paint(Color.Lerp(color, Color.Black, 0.4f));
                for (var slat = 1; slat < 5; slat++) card.Block(0f, high * slat / 5f, -0.01f, half * 1.5f, 0.025f, 0.02f);
            }

        return scenery.Place($"{house.Name} shutters", card.At(0f, 0f, 0f), default, 0f, house.Transform);
    }

    /// <summary>Returns the positions and sizes of a house's windows, seen from its front.</summary>
    private static (float X, float Y, float Wide, float High)[] Windows(Vector3 size, int look, bool gableAhead)
    {
        var beside = size.x * (look % 2 == 0 ? 0.225f : -0.225f);
        List<(float, float, float, float)> windows = [(beside, 0.62f, 0.36f, 0.44f)];
        if (gableAhead) windows.Add((0f, size.y + size.x * 0.62f * 0.28f, 0.30f, 0.34f));
        if (size.y > 2f) windows.AddRange([(-size.x * 0.225f, 1.62f, 0.32f, 0.44f), (size.x * 0.225f, 1.62f, 0.32f, 0.44f)]);
        return [.. windows];
    }

    /// <summary>Adds a windmill with rotating sails.</summary>
    public static SceneObject Mill(this Scenery scenery, string name, Vector3 at, float degrees, float size, int look)
    {
        var palette = scenery.Palette;
        Color wall = palette.Walls[look % palette.Walls.Length], roof = palette.Roofs[look % palette.Roofs.Length];
        var card = new Card { Fineness = 0.6f }
            .Paint(palette.Stone).Cone(8, 0.98f * size, 0.94f * size, 0f, 0.35f * size, 22.5f)
            .Paint(wall).Cone(8, 0.88f * size, 0.58f * size, 0.35f * size, 2.5f * size, 22.5f)
            .Paint(palette.Wood).Cone(8, 0.74f * size, 0.74f * size, 2.45f * size, 2.56f * size, 22.5f)
            .Paint(roof).Cone(8, 0.72f * size, 0f, 2.56f * size, 3.5f * size, 22.5f);
        card.At(0f, 0f, -0.86f * size);
        Door(card, palette, roof);
        card.At(new Vector3(0f, 0f, -0.72f * size), Quaternion.Euler(8f, 0f, 0f));
        Window(card, palette, palette.Wood, 0f, 1.25f * size, 0.32f, 0.42f);
        var mill = scenery.Place(name, card, at, degrees);
        scenery.Solid(mill, new Vector3(-0.8f * size, 0f, -0.8f * size), new Vector3(0.8f * size, 2.5f * size, 0.8f * size));
        scenery.Light.Shade(at, 1.7f * size);
        scenery.Light.Lamp(mill.Transform.TransformPoint(new Vector3(0f, 0.8f, -1.5f * size)), 2.2f, palette.Lamp, 0.8f);

        var sails = new Card { Fineness = 0.8f }.Paint(palette.Gold).Cone(6, 0.16f * size, 0.1f * size, -0.1f, 0.1f);
        for (var i = 0; i < 4; i++)
        {
            var arm = Quaternion.AngleAxis(90f * i + 20f, Vector3.Forward);
            float s = size;
            sails.At(default, arm).Paint(palette.Wood)
                .Cutout(0.07f, new(-0.05f * s, 0f), new(-0.04f * s, 1.75f * s), new(0.04f * s, 1.75f * s), new(0.05f * s, 0f));
            for (var k = 0; k < 4; k++)
            {
                float low = (0.35f + k * 0.35f) * s;
                sails.Paint(k % 2 == 0 ? palette.Cloth : Color.Lerp(palette.Path, Color.White, 0.5f))
                    .Cutout(0.03f, new(0.05f * s, low), new(0.05f * s, low + 0.33f * s), new((0.46f + k * 0.03f) * s, low + 0.33f * s),
                        new((0.43f + k * 0.03f) * s, low));
            }
        }

        var axle = scenery.Place(name + " sails", sails, new Vector3(0f, 2.35f * size, -0.98f * size), 0f, mill.Transform);
        axle.Add<Turning>().degreesPerSecond = 26f;
        return mill;
    }

    /// <summary>Adds a wall with a row of capstones between two points.</summary>
    public static SceneObject Wall(this Scenery scenery, string name, Vector3 from, Vector3 to, float height, float thick = 0.3f)
    {
        var way = to - from;
        var length = way.Length;
        var card = new Card { Fineness = 0.6f };
        var palette = scenery.Palette;
        card.Paint(palette.Stone).Box(new Vector3(-thick / 2f, 0f, 0f), new Vector3(thick / 2f, height, length));
        Stones(card, scenery, thick / 2f, height, length);
        var count = Math.Max(1, (int)(length / 0.5f));
        for (var i = 0; i < count; i++)
            card.Paint(Color.Lerp(palette.Stone, palette.Path, 0.35f + 0.2f * (i % 2)))
                .Box(new Vector3(-thick / 2f - 0.05f, height, i * length / count + 0.015f),
                    new Vector3(thick / 2f + 0.05f, height + 0.1f, (i + 1) * length / count - 0.015f));
        var thing = scenery.Place(name, card, from, MathF.Atan2(way.x, way.z) * 180f / MathF.PI);
        scenery.Solid(thing, new Vector3(-thick / 2f, 0f, 0f), new Vector3(thick / 2f, height, length));
        return thing;
    }

    public static SceneObject Lantern(this Scenery scenery, Vector3 at, float height = 1.7f)
    {
        var palette = scenery.Palette;
        var iron = Color.Lerp(palette.Roofs[1], Color.Black, 0.35f);
        var card = new Card { Fineness = 0.6f }
            .Paint(iron).Cone(6, 0.17f, 0.08f, 0f, 0.2f).Cone(6, 0.05f, 0.04f, 0.2f, height).Cone(6, 0.10f, 0.17f, height, height + 0.07f)
            .Shine(palette.Window).Cone(6, 0.13f, 0.19f, height + 0.07f, height + 0.40f)
            .Paint(iron).Cone(6, 0.27f, 0f, height + 0.38f, height + 0.64f);
        var thing = scenery.Place("Lantern", card, at);
        scenery.Solid(thing, new Vector3(-0.1f, 0f, -0.1f), new Vector3(0.1f, height, 0.1f));
        scenery.Light.Lamp(at + Vector3.Up * (height * 0.6f), 3.1f, palette.Lamp, 1.25f);
        scenery.Light.Shade(at, 0.35f);
        return thing;
    }

    /// <summary>Adds puffs of paper smoke that rise from a chimney.</summary>
    public static void Smoke(this Scenery scenery, Vector3 at)
    {
        var smoke = new SceneObject("Smoke").Add<ParticleSystem>();
        smoke.Transform.Position = at;
        smoke.Transform.Rotation = Quaternion.Euler(-80f, 90f, 0f);
        smoke.Shape = ParticleShape.Cone(8f, 0.04f);
        smoke.EmissionRate = 1.1f;
        smoke.MaxParticles = 8;
        smoke.StartLifetime = 5f;
        smoke.StartSpeed = 0.42f;
        smoke.AngularVelocity = 20f;
        smoke.StartSize = new ParticleNumber(0.42f, 0.6f);
        smoke.SizeOverLifetime = new Curve(new CurveKey(0f, 0.35f), new CurveKey(0.6f, 1f), new CurveKey(1f, 0f));
        smoke.StartColor = new ParticleColor(Color.Lerp(scenery.Palette.Stone, Color.White, 0.5f),
            Color.Lerp(scenery.Palette.Sky[1], Color.White, 0.4f));
        smoke.Renderer.SharedMaterial = scenery.Puff;
    }

    /// <summary>Adds a string of pennants between two points.</summary>
    public static void Garland(this Scenery scenery, Vector3 from, Vector3 to, float sag)
    {
        var random = Scenery.ChanceOf("Garland", from);
        var palette = scenery.Palette;
        var way = to - from;
        var count = Math.Max(3, (int)(way.Length / 0.42f));
        Vector3 On(float at) => way * at + Vector3.Down * (sag * 4f * at * (1f - at));
        var card = new Card();
        Color[] colors = [palette.Cloth, palette.Gold, palette.Foam, Color.Lerp(palette.Path, Color.White, 0.6f)];
        for (var i = 0; i < count; i++)
        {
            Vector3 a = On(i / (float)count), b = On((i + 1f) / count);
            card.Paint(palette.Path).Beam(a, b, 0.025f);
            Vector3 left = Vector3.Lerp(a, b, 0.12f), right = Vector3.Lerp(a, b, 0.88f),
                tip = (a + b) * 0.5f + new Vector3(0f, -0.36f, -0.05f);
            card.Paint(colors[i % colors.Length]).Side(left, right, tip).Side(right, left, tip);
        }

        var sway = scenery.Place("Garland", card, from).Add<Swaying>();
        sway.degrees = new Vector3(2.5f, 0f, 0f);
        sway.seconds = 3f;
        sway.phase = random.Value;
    }

    /// <summary>Adds a door with a round top and a frame at the card's current position.</summary>
    public static void Door(Card card, Palette palette, Color color)
    {
        card.Paint(palette.Stone).Cutout(0.10f, new(-0.30f, 0f), new(-0.30f, 0.78f), new(-0.15f, 0.98f), new(0.15f, 0.98f),
            new(0.30f, 0.78f), new(0.30f, 0f));
        Vector2[] leaf = [new(-0.22f, 0f), new(-0.22f, 0.74f), new(-0.11f, 0.89f), new(0.11f, 0.89f), new(0.22f, 0.74f), new(0.22f, 0f)];
        // The door leaf is slightly in front of the frame, because surfaces in the same plane would flicker.
        card.Paint(color);
        Span<Vector3> front = stackalloc Vector3[leaf.Length];
        for (var i = 0; i < leaf.Length; i++) front[i] = new Vector3(leaf[i].x, leaf[i].y, -0.02f);
        card.Side(front).Paint(palette.Gold).Block(0.13f, 0.42f, -0.04f, 0.05f, 0.05f, 0.04f);
    }

    /// <summary>Adds a lit window with a frame and glazing bars.</summary>
    public static void Window(Card card, Palette palette, Color frame, float x, float y, float width, float height)
    {
        float half = width / 2f, rim = 0.05f;
        card.Paint(frame).Cutout(0.05f, new(x - half - rim, y - rim), new(x - half - rim, y + height + rim),
            new(x + half + rim, y + height + rim), new(x + half + rim, y - rim));
        card.Shine(palette.Window).Side(new(x - half, y, -0.01f), new(x - half, y + height, -0.01f), new(x + half, y + height, -0.01f),
            new(x + half, y, -0.01f));
        card.Paint(frame).Side(new(x - 0.018f, y, -0.02f), new(x - 0.018f, y + height, -0.02f), new(x + 0.018f, y + height, -0.02f),
            new(x + 0.018f, y, -0.02f));
        card.Side(new(x - half, y + height * 0.55f, -0.02f), new(x - half, y + height * 0.55f + 0.036f, -0.02f),
            new(x + half, y + height * 0.55f + 0.036f, -0.02f), new(x + half, y + height * 0.55f, -0.02f));
        card.Paint(palette.Cloth).Box(new Vector3(x - half - 0.08f, y - 0.13f, -0.10f), new Vector3(x + half + 0.08f, y - 0.04f, 0f));
    }

    /// <summary>Adds a roof with two slopes of overlapping strips. The ridge runs along z.</summary>
    private static void Roof(Card card, Color color, float half, float deep, float low, float rise)
    {
        const int strips = 4;
        const float over = 0.24f;
        foreach (var side in (float[])[-1f, 1f])
        {
            for (var i = 0; i < strips; i++)
            {
                // The strips of the roof are added from the eaves upwards. The lower edge of each strip stands off slightly.
                float a = 1f + over - (1f + over) * i / strips, b = 1f + over - (1f + over) * (i + 1) / strips;
                float z = deep + 0.16f + 0.02f * (strips - i);
                Vector3 lowEdge = new(side * half * a, low + rise * (1f - a) + 0.11f, 0f),
                    highEdge = new(side * half * b, low + rise * (1f - b) + 0.05f, 0f);
                Vector3 ahead = Vector3.Back * z, back = Vector3.Forward * z, down = Vector3.Down * 0.07f;
                const int tiles = 5;
                for (var k = 0; k < tiles; k++)
                {
                    Vector3 near = Vector3.Lerp(ahead, back, k / (float)tiles), far = Vector3.Lerp(ahead, back, (k + 1f) / tiles);
                    card.Paint(Color.Lerp(color, Color.White, 0.09f * ((i + k) % 2) + 0.03f * i));
                    if (side < 0f)
                        card.Side(lowEdge + near, lowEdge + far, highEdge + far, highEdge + near)
                            .Side(lowEdge + near + down, lowEdge + far + down, lowEdge + far, lowEdge + near);
                    else
                        card.Side(lowEdge + far, lowEdge + near, highEdge + near, highEdge + far)
                            .Side(lowEdge + far + down, lowEdge + near + down, lowEdge + near, lowEdge + far);
                }

                // Adds the light cut edge of the roof's strip, which faces the street.
                card.Paint(Color.Lerp(color, Color.White, 0.45f));
                if (side < 0f) card.Side(lowEdge + ahead + down, lowEdge + ahead, highEdge + ahead, highEdge + ahead + down);
                else card.Side(highEdge + ahead + down, highEdge + ahead, lowEdge + ahead, lowEdge + ahead + down);
            }
        }
    }

    /// <summary>Adds single stones that protrude from both faces of a wall.</summary>
    private static void Stones(Card card, Scenery scenery, float half, float height, float length)
    {
        var random = Scenery.ChanceOf("Stones", new Vector3(half, height, length));
        for (var y = 0.06f; y < height - 0.2f; y += 0.26f)
        {
            for (var z = random.Range(0.05f, 0.5f); z < length - 0.5f; z += random.Range(0.5f, 1.3f))
            {
                card.Paint(Color.Lerp(scenery.Palette.Stone, random.Value < 0.5f
                    ? scenery.Palette.Path : scenery.Palette.Water, 0.22f * random.Value + 0.06f));
                card.Box(new Vector3(-half - 0.03f, y, z), new Vector3(half + 0.03f, y + 0.2f, z + random.Range(0.28f, 0.46f)));
            }
        }
    }
}
