using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>What the wind does on mill hill, for everybody to see.</summary>
internal static class HillParts
{
    private static Cloud[] clouds = [];

    static HillParts() => CleanStart.Register(static () => clouds = []);

    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Keep("machines");
        clouds = [bundle.AddTemplate("Scenery/Cloud 1", static () => MakeCloud(0)),
            bundle.AddTemplate("Scenery/Cloud 2", static () => MakeCloud(1)),
            bundle.AddTemplate("Scenery/Cloud 3", static () => MakeCloud(2))];
    }

    /// <summary>White clouds on strings that really run over the sky. They come from between two places.</summary>
    public static void RunningClouds(this Scenery hill, Vector3 low, Vector3 high)
    {
        var sky = new SceneObject("Running clouds") { Transform = { Position = low } }.Add<CloudSpawner>();
        (sky.top, sky.bottom) = (Machine.Part<Edge>(sky.Transform, "Top", high - low).Transform,
            Machine.Part<Edge>(sky.Transform, "Bottom").Transform);
        (sky.spawnInterval, sky.cloudSpeed, sky.cloudTemplates) = (7f, 4f, Array.ConvertAll(clouds, static cloud => cloud.Transform));
        // Some are on their way already.
        foreach (var (x, y) in ((float, float)[])[(1f, 0.2f), (9f, 1.5f), (18f, 0.6f)])
            hill.Cloud(new Vector3(x, low.y + y, low.z + 0.4f), 3f, Color.White);
    }

    private static Cloud MakeCloud(int kind)
    {
        var card = new Card { Fineness = 2f }.Paint(Color.White);
        foreach (var (x, radius) in ((float, float)[])[(-1f, 0.5f + 0.1f * kind), (-0.1f, 0.9f), (0.9f, 0.66f - 0.1f * kind)])
            card.At(x, 0f, 0f).Cutout(0.06f, RoundCards.Disc(16, radius));
        card.Paint(new Color(0.95f, 0.88f, 0.76f)).At(0f, 0f, 0f)
            .Cutout(0f, new(-0.012f, 0.7f), new(-0.012f, 14f), new(0.012f, 14f), new(0.012f, 0.7f));
        var cloud = new SceneObject("Running cloud").Add<Cloud>();
        cloud.Object.Add<MeshFilter>().SharedMesh = card.Fold("Running cloud");
        cloud.Object.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = "Running cloud" };
        cloud.life = 30f;
        return cloud;
    }

    /// <summary>Two sticks, a coat, and a hat that isn't fastened.</summary>
    /// <returns>The hat, on its way over the hill.</returns>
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

    /// <summary>Seeds that two winds hold between them.</summary>
    public static ParticleSystemPingable Whirl(this Scenery hill, Vector3 at)
    {
        var seeds = new SceneObject("Whirl of seeds") { Transform = { Position = at, Rotation = Quaternion.Euler(-90f, 0f, 0f) } }
            .Add<ParticleSystem>();
        (seeds.Shape, seeds.StartSpeed, seeds.StartLifetime) = (ParticleShape.Cone(9f, 0.9f), 0.7f, 4.5f);
        (seeds.EmissionRate, seeds.MaxParticles, seeds.StartSize) = (14f, 70, new ParticleNumber(0.14f, 0.28f));
        (seeds.StartRotation, seeds.AngularVelocity) = (new ParticleNumber(0f, 360f), new ParticleNumber(160f, 320f));
        seeds.StartColor = new ParticleColor(new Color(1f, 1f, 0.94f, 0.95f), new Color(1f, 0.92f, 0.66f, 0.9f));
        seeds.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.15f, 1f), new CurveKey(0.8f, 1f), new CurveKey(1f, 0f));
        seeds.Renderer.SharedMaterial = CutPaper.Material("Seed", static (x, y) => 0.8f - MathF.Abs(x) * 1.8f - MathF.Abs(y));
        return seeds.Object.Add<ParticleSystemPingable>();
    }

    /// <summary>Marks a place from which clouds come.</summary>
    private sealed class Edge : Component;
}
