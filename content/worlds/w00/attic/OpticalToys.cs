using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W00;

/// <summary>Builds toys with lenses: a magic lantern for slides, and a camera on wheels.</summary>
internal static class OpticalToys
{
    private static readonly Color Tin = new(0.62f, 0.16f, 0.18f), Ink = new(0.16f, 0.13f, 0.2f);

    /// <summary>Adds a magic lantern with one slide for each act. Each hit inserts the next slide.</summary>
    /// <param name="wall">Centre of the projected image.</param>
    public static void MagicLantern(this Scenery attic, Vector3 at, Vector3 wall)
    {
        var brass = attic.Palette.Gold;
        var card = new Card { Fineness = 0.4f }.Paint(Ink).Block(0f, 0f, 0f, 0.62f, 0.06f, 0.9f)
            .Paint(Tin).Block(0f, 0.06f, -0.08f, 0.5f, 0.52f, 0.6f).Paint(brass).Block(0f, 0.58f, -0.08f, 0.56f, 0.05f, 0.66f)
            .Paint(Ink).Cone(8, 0.13f, 0.1f, 0.62f, 0.86f).Cone(8, 0.17f, 0.02f, 0.86f, 1f)
            .Paint(new Color(0.7f, 0.84f, 0.9f)).Block(0f, 0.22f, 0.26f, 0.94f, 0.24f, 0.05f)
            .Paint(brass).At(new Vector3(0f, 0.34f, 0.2f), Quaternion.Euler(90f, 0f, 0f)).Cone(10, 0.15f, 0.19f, 0f, 0.34f).At(0f, 0f, 0f);
        var way = wall - at;
        var thing = attic.Place("Magic lantern", card, at, Angles.ToDegrees(MathF.Atan2(way.x, way.z)));

        var lens = thing.Below("Lens", new Vector3(0f, 0.34f, 0.55f));
        lens.Transform.Rotation = Quaternion.LookRotation(wall - lens.Transform.Position);
        var light = lens.Add<Projector>();
        light.Orthographic = false;
        light.FieldOfView = 40f;
        light.Near = 0.2f;
        light.Far = way.Length + 1.5f;
        // The aspect ratio compensates for the lantern's upward angle, which stretches the image.
        light.AspectRatio = 1.25f;
        light.Material = new Material("Level/Decal") { Name = "Slide", Color = new Color(1.15f, 0.98f, 0.70f, 0.85f) };
        var lantern = Machine.Part<MagicLantern>(thing.Transform, "Slides");
        lantern.light = lens.Add<ControlledProjector>();
        (lantern.light.projector, light.Enabled) = (light, false);
        lantern.slides = [Slide("Mill", Mill), Slide("Gears", Gears), Slide("Moon", Moon)];
        attic.Strikeable(thing, new Vector3(0f, 0.3f, 0f), new Vector3(0.9f, 1.4f, 1.1f), StrikeEffect2.HitSpark).Struck
            .Then(Order.To(lantern), thing.Voice("LampOn").Play);

        IdentifiableTexture Slide(string name, Func<float, float, Color> paint)
        {
            var slide = thing.Below($"Slide {name}").Add<IdentifiableTexture>();
            slide.texture = PaintedTexture.Paint(name, (x, y) => Framed(x, y, paint), 160);
            return slide;
        }
    }

    /// <summary>Adds a camera on a stand, which follows the given object.</summary>
    public static void ToyCamera(this Scenery attic, Transform actor, Vector3 offset)
    {
        var stand = new SceneObject("Camera on wheels") { Transform = { Position = actor.Position + offset } };
        var drives = stand.Add<CamPosition>();
        drives.player = actor.Object;
        drives.offset = offset;
        drives.savedCamPos = Lenses.Eye(attic).Transform.LocalPosition;
        var legs = new Card { Fineness = 0.4f };
        for (var i = 0; i < 3; i++)
        {
            var foot = Quaternion.Euler(0f, i * 120f + 30f, 0f) * new Vector3(0f, 0.07f, 0.34f);
            legs.Paint(attic.Palette.Path).Beam(new Vector3(0f, 0.8f, 0f), foot, 0.05f).Paint(Ink).Ball(foot, 0.08f, Ink, Ink);
        }

        attic.Place("Legs", legs, default, 0f, stand.Transform);
        var box = new Card { Fineness = 0.4f }.Paint(attic.Palette.Wood).Block(0f, -0.2f, 0f, 0.5f, 0.42f, 0.4f).Paint(attic.Palette.Cloth)
            .Block(0f, 0.22f, 0f, 0.54f, 0.04f, 0.44f).Paint(Ink).At(new Vector3(0f, 0f, 0.18f), Quaternion.Euler(90f, 0f, 0f))
            .Cone(10, 0.12f, 0.16f, 0f, 0.2f).At(0f, 0f, 0f);
        var head = attic.Place("Head", box, Vector3.Up * 1f, 180f, stand.Transform);

        var eye = head.Below("Film", new Vector3(0f, 0f, 0.4f)).Add<Camera>();
        eye.FieldOfView = 42f;
        eye.Near = 0.2f;
        eye.Far = 40f;
        eye.Order = -2f;
        eye.ClearColor = attic.Palette.Sky[^1];
        eye.Enabled = false;
        var camera = head.Add<ToyCamera>();
        camera.eye = eye;
        camera.shutter = eye.Object.Add<OnPostRenderEvent>();
        camera.click = head.Noise("PhotoClick");

        var paper = stand.Below("Print", new Vector3(0f, 1.75f, 0f));
        paper.Transform.LocalRotation = Views.Rotation;
        attic.Place("Rim", new Card { Fineness = 1f }.Paint(new Color(1f, 0.98f, 0.92f))
            .Cutout(0.01f, new(-0.78f, -0.66f), new(-0.78f, 0.6f), new(0.78f, 0.6f), new(0.78f, -0.66f)),
            Vector3.Forward * 0.02f, 0f, paper.Transform);
        paper.Add<MeshFilter>().SharedMesh = new Mesh("Print")
        {
            Vertices = [new(-0.7f, -0.5f), new(-0.7f, 0.53f), new(0.7f, 0.53f), new(0.7f, -0.5f)],
            Uvs = [new(0f, 0f), new(0f, 1f), new(1f, 1f), new(1f, 0f)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        camera.print = paper.Add<MeshRenderer>();
        camera.print.SharedMaterial = new Material("Level/Paper")
        {
            Name = "Print", MainTexture = PaintedTexture.Fade("Blank", static (_, _) => 1f, 4),
        };
        var flash = new Card { Fineness = 0.4f }.Shine(new Color(1f, 0.98f, 0.86f));
        for (var i = 0; i < 8; i++)
            flash.At(default, Views.Rotation * Quaternion.AngleAxis(i * 45f, Vector3.Forward))
                .Cutout(0f, new(-0.07f, 0f), new(0f, 0.7f), new(0.07f, 0f));
        camera.flash = attic.Place("Flash", flash.At(0f, 0f, 0f), new Vector3(0.3f, 1.35f, 0f), 0f, stand.Transform).Transform;
    }

    /// <summary>
    /// Returns the colour of a slide at the given position. The painting becomes round with a soft edge, as from an old lens.
    /// </summary>
    private static Color Framed(float x, float y, Func<float, float, Color> paint)
    {
        var glass = paint(x / 0.9f, y / 0.9f);
        return glass.WithAlpha(glass.a * Math.Clamp((0.92f - MathF.Sqrt(x * x + y * y)) * 9f, 0f, 1f));
    }

    private static Color Cut(float inside, Color glass, float dark = 0.04f) =>
        glass.WithAlpha(glass.a + (dark - glass.a) * Math.Clamp(inside * 40f, 0f, 1f));

    private static Color Mill(float x, float y)
    {
        var sky = Color.Lerp(new Color(1f, 0.80f, 0.50f), new Color(0.62f, 0.86f, 0.98f), y * 0.5f + 0.5f);
        var hill = -0.45f + 0.16f * MathF.Cos(x * 2.2f) - y;
        var tower = MathF.Min(0.24f - 0.12f * (y + 0.4f) - MathF.Abs(x), 0.28f - y);
        float a = x + (y - 0.3f), b = x - (y - 0.3f), reach = 0.95f - MathF.Max(MathF.Abs(a), MathF.Abs(b));
        var sails = MathF.Min(0.075f - MathF.Min(MathF.Abs(a), MathF.Abs(b)), reach);
        return Cut(MathF.Max(hill, MathF.Max(MathF.Min(tower, y + 0.5f), sails)), sky);
    }

    private static Color Gears(float x, float y)
    {
        var large = Wheel(x + 0.26f, y - 0.12f, 0.46f, 10, 0f);
        var small = Wheel(x - 0.48f, y + 0.36f, 0.27f, 6, 0.2f);
        return Cut(MathF.Max(large, small), new Color(1f, 0.66f, 0.30f));

        static float Wheel(float x, float y, float radius, int teeth, float turn)
        {
            var away = MathF.Sqrt(x * x + y * y);
            var rim = radius + (MathF.Sin(MathF.Atan2(y, x) * teeth + turn) > 0f ? 0.07f : 0f);
            return MathF.Min(rim - away, away - radius * 0.35f);
        }
    }

    private static Color Moon(float x, float y)
    {
        var disc = 0.46f - MathF.Sqrt(x * x + (y - 0.26f) * (y - 0.26f));
        var sky = Color.Lerp(new Color(0.46f, 0.40f, 0.86f, 0.75f), new Color(1f, 0.96f, 0.78f), Math.Clamp(disc * 40f, 0f, 1f));
        // Draws a stair below the moon on this slide.
        var stair = MathF.Floor((x + 1f) * 4f) / 4f * 0.42f - 0.85f - y;
        return Cut(stair, sky);
    }
}
