using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>Builds the props of mill hill, most of which show the wind.</summary>
internal static class HillParts
{
    /// <summary>Height scale of the space in which the running clouds move.</summary>
    private const float Flat = 0.05f;

    private static Cloud[] clouds = [];

    static HillParts() => CleanStart.Register(static () => clouds = []);

    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Keep("machines");
        clouds = [bundle.AddTemplate("Scenery/Cloud 1", static () => MakeCloud(0)),
            bundle.AddTemplate("Scenery/Cloud 2", static () => MakeCloud(1)),
            bundle.AddTemplate("Scenery/Cloud 3", static () => MakeCloud(2))];
    }

    /// <summary>
    /// Adds white clouds on strings that move across the sky. They appear at random heights between the two given positions.
    /// </summary>
    public static void RunningClouds(this Scenery hill, Vector3 low, Vector3 high)
    {
        var sky = new SceneObject("Running clouds") { Transform = { Position = low } }.Add<CloudSpawner>();
        (sky.top, sky.bottom) = (Machine.Part<Edge>(sky.Transform, "Top", high - low).Transform,
            Machine.Part<Edge>(sky.Transform, "Bottom").Transform);
        // The spawner's clouds sink on their way. In this flattened space they stay above the hill.
        sky.cloudParent = sky.Object.Below("Wind").Transform;
        sky.cloudParent.LocalScale = new Vector3(1f, Flat, 1f);
        sky.spawnInterval = 7f;
        sky.cloudSpeed = 4f;
        sky.cloudTemplates = Array.ConvertAll(clouds, static cloud => cloud.Transform);
        // A few clouds are already on their way at the start, as fast as those that follow.
        foreach (var (kind, x, y) in ((int, float, float)[])[(1, 4f, -0.5f), (0, 11.5f, 0f), (2, 19f, -0.3f), (0, 26.5f, -0.1f)])
        {
            var cloud = MakeCloud(kind);
            cloud.Transform.SetParent(sky.cloudParent, keepWorldPlacement: false);
            cloud.Transform.Position = new Vector3(x, low.y + y, low.z);
            cloud.direction = Vector3.Left * (0.2f * sky.cloudSpeed);
        }
    }

    private static Cloud MakeCloud(int kind)
    {
        var card = new Card { Fineness = 2f }.Paint(Color.White);
        foreach (var (x, radius) in ((float, float)[])[(-1f, 0.5f + 0.1f * kind), (-0.1f, 0.9f), (0.9f, 0.66f - 0.1f * kind)])
            card.At(x, 0f, 0f).Cutout(0.06f, RoundCards.Disc(16, radius));
        card.Paint(new Color(0.95f, 0.88f, 0.76f)).At(0f, 0f, 0f)
            .Cutout(0f, new(-0.012f, 0.7f), new(-0.012f, 14f), new(0.012f, 14f), new(0.012f, 0.7f));
        var cloud = new SceneObject("Running cloud") { Transform = { LocalScale = new Vector3(1f, 1f / Flat, 1f) } }.Add<Cloud>();
        cloud.Object.Add<MeshFilter>().SharedMesh = card.Fold("Running cloud");
        // Brighter than white card, which would look grey in front of the sky.
        cloud.Object.Add<MeshRenderer>().SharedMaterial =
            new Material("Level/Paper") { Name = "Running cloud", Color = new Color(1.4f, 1.38f, 1.32f) };
        cloud.life = 30f;
        return cloud;
    }

    /// <summary>Adds the front of a step of the hill, which looks like a sliced cake with sponge, jam and cream.</summary>
    public static void Cake(this Scenery hill, float left, float right, float front, float foot, float top)
    {
        Color sponge = new(0.98f, 0.78f, 0.46f), jam = new(0.86f, 0.28f, 0.34f), cream = new(1f, 0.97f, 0.88f);
        var chance = Scenery.ChanceOf("Cake", new Vector3(left, foot, front));
        var high = top - foot;
        var card = new Card { Fineness = 1f };
        foreach (var (upper, ahead, color) in ((float, float, Color)[])[(1f, 0.08f, sponge), (0.56f, 0.11f, jam), (0.42f, 0.14f, sponge)])
        {
            var edge = new Vector2[(int)((right - left) / 0.7f) + 2];
            for (var i = 0; i < edge.Length; i++)
                edge[i] = new Vector2(left + (right - left) * i / (edge.Length - 1),
                    high * upper - (upper < 1f ? chance.Range(0f, 0.08f) : 0f));
            card.At(0f, 0f, -ahead).Paint(color).Skyline(0.04f, 0f, edge);
        }

        // Cream that runs down the front of the hill, which looks like a cake.
        card.At(0f, 0f, -0.17f).Paint(cream);
        for (var x = left; x < right;)
        {
            float wide = chance.Range(0.34f, 0.62f), down = high - chance.Range(0.2f, 0.52f);
            card.Cutout(0.03f, new(x, high + 0.03f), new(x + wide, high + 0.03f), new(x + wide, down + 0.12f), new(x + wide * 0.72f, down),
                new(x + wide * 0.28f, down), new(x, down + 0.12f));
            x += wide;
        }

        hill.Place("Cake", card, new Vector3(0f, foot, front));
    }

    /// <summary>Adds a giant fork that sticks in the cake.</summary>
    public static void Fork(this Scenery hill, Vector3 at)
    {
        Color silver = new(0.80f, 0.87f, 0.94f), shine = new(0.97f, 0.99f, 1f);
        var card = new Card { Fineness = 0.8f }.Paint(silver)
            .Cutout(0.12f, new(-0.1f, 1.5f), new(-0.2f, 3.9f), new(-0.12f, 4.2f), new(0.12f, 4.2f), new(0.2f, 3.9f), new(0.1f, 1.5f))
            .Cutout(0.12f, new(-0.46f, 0.7f), new(-0.42f, 1.2f), new(-0.1f, 1.56f), new(0.1f, 1.56f), new(0.42f, 1.2f), new(0.46f, 0.7f));
        for (var tine = 0; tine < 4; tine++)
        {
            var x = -0.39f + tine * 0.26f;
            card.Cutout(0.12f, new(x - 0.06f, -0.5f), new(x - 0.07f, 0.72f), new(x + 0.07f, 0.72f), new(x + 0.06f, -0.5f));
        }

        card.At(0f, 0f, -0.02f).Paint(shine).Cutout(0f, new(-0.05f, 1.9f), new(-0.1f, 3.8f), new(-0.04f, 3.8f), new(0f, 1.9f));
        hill.Place("Fork", card.At(0f, 0f, 0f), at).Transform.Rotation = Quaternion.Euler(0f, 0f, -16f);
        hill.Light.Shade(at, 1.1f);
        hill.Light.Tall(at, 4f, 0.3f, trunk: 1f);
    }

    public static void Corn(this Scenery hill, Vector3 low, Vector3 high, int ears)
    {
        var chance = Scenery.ChanceOf("Corn", low);
        Color straw = new(0.90f, 0.70f, 0.30f), ripe = new(1f, 0.84f, 0.40f);
        var card = new Card();
        for (var i = 0; i < ears; i++)
        {
            float up = chance.Range(0.55f, 0.85f), lean = chance.Range(-0.1f, 0.04f);
            card.At(chance.Range(low.x, high.x), 0f, chance.Range(low.z, high.z)).Paint(Color.Lerp(straw, ripe, chance.Value * 0.5f))
                .Side(new(-0.03f, 0f, 0f), new(lean, up, 0f), new(0.03f, 0f, 0f)).Paint(Color.Lerp(ripe, Color.White, chance.Value * 0.25f))
                .Side(new(lean, up - 0.14f, -0.01f), new(lean - 0.07f, up + 0.04f, -0.01f), new(lean - 0.03f, up + 0.24f, -0.01f),
                    new(lean + 0.06f, up + 0.06f, -0.01f));
        }

        hill.Keep(hill.Place("Corn", card, new Vector3(0f, high.y, 0f)), hill.Blades);
    }

    public static void WindsweptTree(this Scenery hill, Vector3 at, float size) =>
        hill.HoneycombTree(at, size).Transform.Rotation = Quaternion.Euler(0f, 0f, -13f);

    /// <summary>Adds a sign at the last stairs. It shows the pinwheel that has to blow against the mill's wind.</summary>
    public static void WheelSign(this Scenery hill, Vector3 at, Color color)
    {
        var card = Board(hill.Palette);
        Wheel(card, new Vector3(0f, 1.2f, -0.17f), 0.32f, color);
        Arrow(card, color);
        for (var sail = 0; sail < 4; sail++)
            card.At(new Vector3(0f, 2.1f, -0.17f), Quaternion.Euler(0f, 0f, sail * 90f + 45f)).Paint(hill.Palette.Cloth)
                .Cutout(0f, new(-0.03f, 0.02f), new(-0.03f, 0.2f), new(0.06f, 0.2f), new(0.03f, 0.02f));
        Stand(hill, "Sign to the last stairs", card, at);
        foreach (var (x, y, z) in ((float, float, float)[])[(4.75f, at.y, 9.9f), (7.25f, at.y, 9.9f), (4.75f, at.y + 1.6f, 12.2f),
            (7.25f, at.y + 1.6f, 12.2f)])
            hill.Streamer(new Vector3(x, y, z), color);
    }

    /// <summary>Adds a sign that shows both pinwheels whose wind removes the gas behind it.</summary>
    public static void GasSign(this Scenery hill, Vector3 at, Color first, Color second, Color gas)
    {
        var card = Board(hill.Palette);
        Wheel(card, new Vector3(-0.27f, 1.16f, -0.17f), 0.24f, first);
        Wheel(card, new Vector3(0.27f, 1.16f, -0.17f), 0.24f, second);
        Arrow(card, hill.Palette.Wood);
        foreach (var (x, y, radius) in ((float, float, float)[])[(-0.2f, 2.06f, 0.13f), (0f, 2.12f, 0.15f), (0.21f, 2.06f, 0.12f)])
            card.At(x, y, -0.17f).Paint(gas).Cutout(0f, RoundCards.Disc(12, radius));
        Stand(hill, "Sign before the gas", card, at);
    }

    /// <summary>Adds a pole with a pennant in the colour of the pinwheel that affects this place.</summary>
    public static void Streamer(this Scenery hill, Vector3 at, Color color)
    {
        var pole = new Card { Fineness = 0.5f }.Paint(hill.Palette.Wood).Block(0f, 0f, 0f, 0.07f, 1.15f, 0.07f);
        hill.Place("Pole", pole, at);
        var flag = new Card { Fineness = 0.4f }.Paint(color).Cutout(0.02f, new(0f, -0.16f), new(0f, 0.16f), new(0.55f, 0f));
        var flies = hill.Place("Streamer", flag, at + Vector3.Up).Add<Swaying>();
        flies.degrees = new Vector3(0f, 24f, 10f);
        flies.seconds = 0.9f;
        flies.phase = at.x * 0.3f + at.z;
    }

    private static Card Board(Palette palette) =>
        new Card { Fineness = 0.5f }.Paint(palette.Wood).Block(0f, 0f, 0f, 0.12f, 1.1f, 0.12f).Paint(palette.Wood)
            .Box(new Vector3(-0.62f, 0.78f, -0.12f), new Vector3(0.62f, 2.34f, -0.06f)).Paint(new Color(1f, 0.96f, 0.84f))
            .Box(new Vector3(-0.55f, 0.85f, -0.15f), new Vector3(0.55f, 2.27f, -0.12f));

    private static void Wheel(Card card, Vector3 at, float size, Color color)
    {
        for (var wing = 0; wing < 4; wing++)
            card.At(at, Quaternion.Euler(0f, 0f, wing * 90f)).Paint(color)
                .Cutout(0f, default, new(0f, size), new(size * 0.72f, size * 0.72f));
    }

    /// <summary>Adds an arrow in the middle of a sign that points from the pinwheel up to what it blows at.</summary>
    private static void Arrow(Card card, Color color) => card.At(0f, 1.6f, -0.17f).Paint(color)
        .Cutout(0f, new(-0.05f, 0f), new(-0.05f, 0.2f), new(0.05f, 0.2f), new(0.05f, 0f))
        .Cutout(0f, new(-0.16f, 0.18f), new(0f, 0.36f), new(0.16f, 0.18f));

    private static void Stand(Scenery hill, string name, Card sign, Vector3 at)
    {
        hill.Solid(hill.Place(name, sign.At(0f, 0f, 0f), at), new Vector3(-0.3f, 0f, -0.15f), new Vector3(0.3f, 1.5f, 0.15f));
        hill.Light.Shade(at, 0.7f);
    }

    /// <summary>Adds clouds of white card in the upper corners of the screen.</summary>
    public static void CornerClouds(this Scenery hill) => hill.Corners(static (card, side, _) =>
    {
        Color shade = new(0.72f, 0.86f, 0.95f), white = new(1f, 1f, 0.98f);
        for (var layer = 0; layer < 2; layer++)
            foreach (var (x, y, radius) in ((float, float, float)[])[(0f, 0.1f, 1.25f), (1.2f, 0.25f, 0.95f), (2.2f, 0.35f, 0.72f),
                (0.1f, -0.95f, 0.62f), (3f, 0.4f, 0.5f)])
                card.At(-side * (x - layer * 0.16f), y + layer * 0.16f, -0.12f * layer).Paint(layer == 0 ? shade : white)
                    .Cutout(0.03f, RoundCards.Disc(20, radius));
    });

    /// <returns>The movement by which the wind blows the hat away.</returns>
    public static Moving Scarecrow(this Scenery hill, Vector3 at)
    {
        var palette = hill.Palette;
        var card = new Card { Fineness = 0.5f }.Paint(palette.Wood).Block(0f, 0f, 0f, 0.09f, 1.5f, 0.09f)
            .Block(0f, 1f, 0f, 1.1f, 0.08f, 0.08f).Paint(palette.Water)
            .Cutout(0.1f, new(-0.34f, 0.42f), new(-0.5f, 1.1f), new(0.5f, 1.1f), new(0.34f, 0.42f)).Paint(palette.Gold)
            .At(0f, 0.7f, -0.02f).Cutout(0.02f, RoundCards.Disc(8, 0.06f)).At(0f, 0.9f, -0.02f).Cutout(0.02f, RoundCards.Disc(8, 0.06f));
        card.Ball(new Vector3(0f, 1.36f, 0f), 0.24f, new Color(0.96f, 0.84f, 0.58f));
        var stands = hill.Place("Scarecrow", card, at, 12f);
        hill.Solid(stands, new Vector3(-0.15f, 0f, -0.15f), new Vector3(0.15f, 1.4f, 0.15f));
        hill.Light.Shade(at, 0.7f);
        var brim = new Card { Fineness = 0.4f }.Paint(palette.LeavesAccent).Cone(12, 0.42f, 0.4f, 0f, 0.05f)
            .Cone(12, 0.24f, 0.18f, 0.05f, 0.3f)
            .Paint(palette.Cloth).Cone(12, 0.25f, 0.24f, 0.05f, 0.11f);
        var hat = hill.Place("Hat", brim, at + Vector3.Up * 1.5f);
        return new Moving(hat, new Vector3(-3f, 2.6f, 1f), new Vector3(0f, 160f, 70f), 1.4f, 1.8f);
    }

    /// <summary>Creates a whirl of seeds, which shows where two winds meet.</summary>
    public static ParticleSystemPingable Whirl(this Scenery hill, Vector3 at)
    {
        var seeds = new SceneObject("Whirl of seeds") { Transform = { Position = at, Rotation = Quaternion.Euler(-90f, 0f, 0f) } }
            .Add<ParticleSystem>();
        seeds.Shape = ParticleShape.Cone(9f, 0.9f);
        seeds.StartSpeed = 0.7f;
        seeds.StartLifetime = 4.5f;
        seeds.EmissionRate = 14f;
        seeds.MaxParticles = 70;
        seeds.StartSize = new ParticleNumber(0.14f, 0.28f);
        (seeds.StartRotation, seeds.AngularVelocity) = (new ParticleNumber(0f, 360f), new ParticleNumber(160f, 320f));
        seeds.StartColor = new ParticleColor(new Color(1f, 1f, 0.94f, 0.95f), new Color(1f, 0.92f, 0.66f, 0.9f));
        seeds.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.15f, 1f), new CurveKey(0.8f, 1f), new CurveKey(1f, 0f));
        seeds.Renderer.SharedMaterial = CutPaper.Material("Seed", static (x, y) => 0.8f - MathF.Abs(x) * 1.8f - MathF.Abs(y));
        return seeds.Object.Add<ParticleSystemPingable>();
    }

    /// <summary>Marks one end of the line on which clouds appear.</summary>
    private sealed class Edge : Component;
}
