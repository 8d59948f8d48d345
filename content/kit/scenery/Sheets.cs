using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Adds objects that float between the camera and the stage, such as seeds, steam and lights, on layers that move at different speeds when
/// the camera moves. Objects that leave the view on one side return on the other.
/// </summary>
public static class Sheets
{
    /// <summary>Distance of the layers from the camera in metres. At this distance, they don't intersect anything on the stage.</summary>
    private const float Depth = 18f;

    /// <summary>Half the width of the layers, as a multiple of half the view's height. Enough to fill very wide screens.</summary>
    private const float Breadth = 2.5f;

    private static readonly Curve Round = new(new CurveKey(0f, 0f, 1f, 1f), new CurveKey(MathF.PI * 0.5f, 1f),
        new CurveKey(MathF.PI * 1.5f, -1f), new CurveKey(MathF.Tau, 0f, 1f, 1f));

    /// <summary>
    /// Creates the empty layers in front of the camera. "GlowCamera" contains the glowing layer, which players can turn off.
    /// </summary>
    internal static ParallaxObjectController Hang(Camera camera, float halfHeight)
    {
        var frame = new SceneObject("Sheets").Add<ParallaxObjectController>();
        var at = frame.Transform;
        at.SetParent(camera.Transform, keepWorldPlacement: false);
        (at.LocalPosition, at.LocalRotation) = (Vector3.Forward * Depth, Quaternion.Inverse(Views.Rotation));
        var glow = Point(at, "GlowCamera", default);
        float x = halfHeight * Breadth, y = (halfHeight + 1f) / MathF.Cos(Angles.ToRadians(Views.Pitch));
        (frame.topLeftSpawn, frame.topRightSpawn) = (Point(at, "Top left", new(-x, y)), Point(at, "Top right", new(x, y)));
        (frame.bottomLeftSpawn, frame.bottomRightSpawn) = (Point(at, "Bottom left", new(-x, -y)), Point(at, "Bottom right", new(x, -y)));
        frame.outOfRotationParkingLot = Point(at, "Parking lot", default);
        frame.parallaxObjectTypes = [new ParallaxObjectTypeVar { name = "Air" }];

        var layers = frame.Object.Add<BackgroundLayers>();
        layers.mainCamera = camera.Transform;
        layers.farLayer = Point(at, "Far");
        layers.middleLayer = Point(at, "Middle");
        layers.nearLayer = Point(at, "Near");
        layers.nearNearLayer = Point(at, "Nearer");
        layers.foreLayer = Point(at, "Before");
        layers.foreLayer2 = Point(at, "Close");
        layers.foreLayer3 = Point(glow, "Light");
        layers.LayerSpeeds2 = new Vector4(1.4f, 1.9f, 1.15f, 0f);
        frame.parallaxLayers = [layers.farLayer, layers.middleLayer, layers.nearLayer, layers.foreLayer, layers.nearNearLayer,
            layers.foreLayer2, layers.foreLayer3];
        return frame;
    }

    /// <summary>Fills the layers with the objects of a world's air.</summary>
    internal static void Fill(ParallaxObjectController frame, Palette palette)
    {
        // Worlds with cloud shadows also have shafts of light between the clouds.
        if (palette.CloudShade.a > 0f) Shafts(frame, Color.Lerp(palette.Window, Color.White, 0.4f));
        switch (palette.Air)
        {
            case Air.Pollen:
                Strew<ParallaxPollen>(frame, 7, "Seed", Seed(), (0.16f, 0.30f), Color.Lerp(palette.Gold, Color.White, 0.3f).WithAlpha(0.9f),
                    ParallaxObject.ParallaxLayer.ForeLayer, static seed => (seed.direction, seed.speed) = (new Vector3(-0.8f, 0.2f), 1.2f));
                Strew<ParallaxCloud>(frame, 3, "Wisp", Haze(), (7f, 11f), palette.Sky[0].WithAlpha(0.10f),
                    ParallaxObject.ParallaxLayer.NearNearLayer, static wisp => wisp.direction = new Vector3(-0.35f, 0f));
                break;
            case Air.Filings:
                Strew<ParallaxCloud>(frame, 6, "Steam", Haze(), (4f, 8f), Color.Lerp(palette.Window, Color.White, 0.6f).WithAlpha(0.11f),
                    ParallaxObject.ParallaxLayer.NearNearLayer, static steam => steam.direction = new Vector3(-0.25f, 0.3f));
                Blobs(frame, 3, palette.Lamp.WithAlpha(0.10f));
                break;
            case Air.Glimmer:
                Fireflies(frame, 7, palette.LeavesAccent);
                Blobs(frame, 5, palette.Foam.WithAlpha(0.08f));
                break;
            case Air.Sparks:
                Fireflies(frame, 5, palette.Lamp);
                Blobs(frame, 4, palette.Lamp.WithAlpha(0.09f));
                break;
        }
    }

    /// <summary>Adds small lights that flutter about. Create the room's camera first.</summary>
    public static void Fireflies(this Scenery scenery, int count) =>
        Fireflies(scenery.Sheets!, count, scenery.Palette.Window);

    /// <summary>Adds feathers that rock while they sink. Create the room's camera first.</summary>
    public static void Feathers(this Scenery scenery, int count) =>
        Strew<ParallaxFeather>(scenery.Sheets!, count, "Feather", Feather(), (0.20f, 0.30f), new Color(0.98f, 0.97f, 0.93f),
            ParallaxObject.ParallaxLayer.ForeLayer,
            static feather => (feather.direction, feather.speed) = (new Vector3(-0.35f, -0.8f), 0.9f));

    /// <summary>Adds raindrops close to the camera, which fall while it rains in the room.</summary>
    internal static void Rain(Scenery scenery)
    {
        if (scenery.Weather is not { } weather || scenery.Sheets is not { } frame) return;
        weather.rainDrops = Strew<ParallaxRainDrop>(frame, 16, "Drop", Drop(), (0.05f, 0.08f), scenery.Palette.Foam.WithAlpha(0.4f),
            ParallaxObject.ParallaxLayer.ForeLayer, static drop =>
            {
                drop.speed = 13f;
                drop.Transform.LocalRotation = Quaternion.Euler(0f, 0f, -10f);
            });
    }

    private static void Fireflies(ParallaxObjectController frame, int count, Color color) =>
        Strew<ParallaxFirefly>(frame, count, "Firefly", Haze(), (0.18f, 0.34f), Color.Lerp(color, Color.White, 0.35f),
            ParallaxObject.ParallaxLayer.ForeLayer3, static fly =>
            {
                fly.movementCurve = Round;
                fly.flutterScale = 0.7f;
                fly.flutterSpeed = 0.5f;
                fly.speed = 0.4f;
            });

    /// <summary>Adds broad shafts of light from the upper left, which slowly brighten and fade.</summary>
    private static void Shafts(ParallaxObjectController frame, Color color)
    {
        var high = frame.topRightSpawn.LocalPosition;
        (float At, float Width, float Seconds)[] shafts = [(-0.52f, 3.4f, 23f), (0.10f, 4.6f, 31f)];
        foreach (var (at, width, seconds) in shafts)
        {
            var shaft = Point(frame.parallaxLayers[(int)ParallaxObject.ParallaxLayer.ForeLayer3].Parent!, "Shaft",
                new Vector3(high.x * at, 0f)).Object;
            shaft.Transform.LocalRotation = Quaternion.Euler(0f, 0f, 24f);
            shaft.Add<MeshFilter>().SharedMesh = new Mesh("Shaft")
            {
                Vertices = [new(-width, -high.y * 1.3f), new(-width * 0.7f, high.y * 1.5f), new(width * 0.7f, high.y * 1.5f),
                    new(width, -high.y * 1.3f)],
                Uvs = [new(0f, 0f), new(0f, 1f), new(1f, 1f), new(1f, 0f)],
                Triangles = [0, 1, 2, 0, 2, 3],
            };
            shaft.Add<MeshRenderer>().SharedMaterial = new Material("Level/LightColumn") { Name = "Shaft", Color = color.WithAlpha(0f) };
            var pulse = shaft.Add<MaterialVariableAnimator>();
            (pulse.materialVariable, pulse.variableName) = (MaterialVariableAnimator.MaterialVariable.Color, "_Color");
            (pulse.startColor, pulse.endColor) = (color.WithAlpha(0.04f), color.WithAlpha(0.17f));
            (pulse.animationSpeed, pulse.animationCurve) = (1f / seconds, new Curve(new CurveKey(0f, 0f), new CurveKey(0.5f, 1f),
                new CurveKey(1f, 0f)));
        }
    }

    private static void Blobs(ParallaxObjectController frame, int count, Color color) =>
        Strew<ParallaxGlowBlob>(frame, count, "Glow", Haze(), (1.2f, 3f), color, ParallaxObject.ParallaxLayer.ForeLayer3,
            static blob => (blob.direction, blob.speed) = (new Vector3(0.3f, 0.5f), 1f));

    private static T[] Strew<T>(ParallaxObjectController frame, int count, string name, Sprite picture, (float Least, float Most) size,
        Color color, ParallaxObject.ParallaxLayer layer, Action<T> set) where T : ParallaxObject
    {
        var chance = new RandomSource(NameHash.Of(name));
        Vector3 low = frame.bottomLeftSpawn.LocalPosition, high = frame.topRightSpawn.LocalPosition;
        var strewn = new T[count];
        for (var i = 0; i < count; i++)
        {
            var thing = new SceneObject(name).Add<T>();
            thing.Transform.SetParent(frame.parallaxLayers[(int)layer], keepWorldPlacement: false);
            thing.Transform.LocalPosition = new Vector3(chance.Range(low.x, high.x), chance.Range(low.y, high.y));
            (thing.controller, thing.parallaxLayer) = (frame, layer);
            set(strewn[i] = thing);
            var shown = thing.Object.Add<SpriteRenderer>();
            var large = chance.Range(size.Least, size.Most);
            var box = picture.Bounds.Size;
            shown.Sprite = picture;
            shown.Color = color;
            shown.Size = new Vector2(large, large * box.y / box.x);
        }

        return strewn;
    }

    private static Transform Point(Transform under, string name, Vector3 at = default)
    {
        var point = new SceneObject(name).Transform;
        point.SetParent(under, keepWorldPlacement: false);
        point.LocalPosition = at;
        return point;
    }

    // Creates a soft spot without edges, because objects so close to the camera are out of focus.
    private static Sprite Haze() => Paint("Haze", 64, 64, static (x, y) =>
    {
        var near = Math.Clamp(1f - MathF.Sqrt(x * x + y * y), 0f, 1f);
        return near * near * (3f - 2f * near);
    });

    private static Sprite Seed() => Paint("Seed", 32, 32, static (x, y) =>
        Math.Clamp((0.9f - MathF.Sqrt(x * x + y * y)) * 2.2f, 0f, 1f) * (MathF.Sqrt(x * x + y * y) < 0.4f ? 1f : 0.55f));

    private static Sprite Feather() => Paint("Feather", 32, 96, static (x, y) =>
    {
        // The feather is slightly bent and has two gaps.
        var aside = x - 0.35f * y * y;
        if (MathF.Abs(aside) < 0.09f) return 1f;
        var half = y < -0.55f ? 0f : 0.62f * MathF.Sqrt(MathF.Max(0f, 1f - y)) * MathF.Min(1f, (y + 0.55f) * 3f);
        var slant = y - MathF.Abs(aside) * 0.5f;
        var isGap = (aside > 0f && MathF.Abs(slant - 0.1f) < 0.03f) || (aside < 0f && MathF.Abs(slant + 0.2f) < 0.03f);
        return isGap ? 0f : Math.Clamp((half - MathF.Abs(aside)) * 8f, 0f, 0.86f);
    });

    private static Sprite Drop() => Paint("Drop", 16, 128, static (x, y) =>
        Math.Clamp(1f - MathF.Abs(x) * 1.4f, 0f, 1f) * Math.Clamp((1f - y * y) * 1.2f, 0f, 1f));

    private static Sprite Paint(string name, int width, int height, Func<float, float, float> cover)
    {
        var picture = new Texture2D(width, height) { Name = name, Wrap = TextureWrap.Clamp };
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                picture.SetPixel(x, y, Color.White.WithAlpha(cover((x + 0.5f) / width * 2f - 1f, (y + 0.5f) / height * 2f - 1f)));
        return new Sprite(picture);
    }
}
