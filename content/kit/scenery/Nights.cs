using Engine;
using QuenbyCore.Rendering;

namespace Vimbrel.Content;

/// <summary>Adds the darkness of the third world, and the lights and weather in it.</summary>
public static class Nights
{
    /// <summary>Colour of all fires and lamps in the third world. They are never green, which is reserved for the darkness there.</summary>
    internal static readonly Color Warm = new(1f, 0.72f, 0.34f);

    /// <summary>
    /// Darkens the whole image except around lamps. Create the room's camera first. If a hero is given, he carries a small light.
    /// </summary>
    public static void Night(this Scenery scenery, Figure? hero = null, float darkness = 0.5f)
    {
        var profile = DataAsset.Create<PostProfile>();
        var night = profile.Add<VimbrelPostDarknessLight>();
        night.enabled.Override(true);
        night.darknessFactor.Override(darkness);
        night.lightnessFactor.Override(1f);
        night.lightColor.Override(new Color(1.06f, 0.92f, 0.68f));
        night.overBoost.Override(1.75f);
        new SceneObject("Night").Add<PostVolume>().Profile = profile;
        if (scenery.Sheets is { } sheets) Rays.AddMask(sheets.Transform.Parent!.Get<Camera>()!);
        if (hero is not null) CarryLight(hero);
    }

    /// <summary>Like <see cref="Night"/>, but with blue moonlight, in which dark areas keep their colours.</summary>
    public static void MoonlitNight(this Scenery scenery, Figure hero, float darkness)
    {
        var eye = scenery.Sheets!.Transform.Parent!.Get<Camera>()!;
        var night = eye.Object.Add<W03DarknessLightCaster>();
        night.camera = eye;
        night.lightCaster1 = Rays.AddMask(eye);
        night.lookupTexture = Glazes.Moonlight();
        (night.material, night.copyScreenBufferToMainTexture) = (new ShaderOrMaterial(new Material("Effects/DarknessLight")), true);
        night.darknessFactor = darkness;
        night.lightColumnsFactor = 1f;
        night.lightColor = new Color(1.85f, 1.60f, 1.20f);
        CarryLight(hero);
    }

    private static void CarryLight(Figure hero)
    {
        var own = new SceneObject("Little light").Add<NightLamp>();
        own.Transform.SetParent(hero.Object.Transform, keepWorldPlacement: false);
        (own.Transform.LocalPosition, own.radius) = (Vector3.Up * 0.6f, 2.4f);
    }

    /// <summary>Adds a lantern on a post that can be lit or put out.</summary>
    /// <param name="radius">Radius of the light in metres.</param>
    /// <param name="isLit">Whether the lantern is lit from the beginning.</param>
    /// <param name="height">Height of the post in metres.</param>
    /// <param name="size">Scale of the post's thickness and of the lantern's head.</param>
    public static NightLantern NightLantern(this Scenery scenery, string name, Vector3 at, float radius = 3.4f, bool isLit = true,
        float height = 1.7f, float size = 1f)
    {
        var palette = scenery.Palette;
        var iron = Color.Lerp(palette.Roofs[1], Color.Black, 0.35f);
        var card = new Card { Fineness = 0.6f }
            .Paint(iron).Cone(6, 0.17f * size, 0.08f * size, 0f, 0.2f * size).Cone(6, 0.05f * size, 0.04f * size, 0.2f * size, height)
            .Cone(6, 0.10f * size, 0.17f * size, height, height + 0.07f * size)
            .Cone(6, 0.27f * size, 0f, height + 0.38f * size, height + 0.64f * size);
        var post = scenery.Place(name, card, at);
        scenery.Solid(post, new Vector3(-0.1f, 0f, -0.1f), new Vector3(0.1f, height, 0.1f));
        scenery.Light.Shade(at, 0.35f);
        // The colour of the glass shows whether the lantern is lit at first.
        var glass = scenery.Place(name + " glass", new Card { Fineness = 0.6f }
            .Paint(isLit ? new Color(1f, 0.82f, 0.44f) : new Color(0.26f, 0.28f, 0.36f))
            .Cone(6, 0.13f * size, 0.19f * size, height + 0.07f * size, height + 0.40f * size), default, 0f, post.Transform);
        scenery.Keep(glass, new Material("Level/Paper") { Name = "Lantern glass" });
        var lamp = glass.Add<NightLamp>();
        lamp.radius = radius;
        lamp.isLit = isLit;
        lamp.glowing = glass.Get<Renderer>();
        lamp.rays = Rays.Around(lamp.Transform, Vector3.Up * (height + 0.25f * size), radius * 1.7f, new Color(1f, 0.80f, 0.46f, 1.2f));
        var wick = post.Add<EnablePingable>();
        wick.target = lamp;
        var pool = Machine.Part<ProjectorPingable>(post.Transform, name + " pool", Vector3.Up * System.Math.Max(2f, height));
        pool.projector = Pool(pool.Transform, radius * 0.9f);
        pool.startActive = isLit;
        pool.lerpInDuration = 0.3f;
        pool.lerpOutDuration = 0.5f;
        return new NightLantern(post, wick, pool);
    }

    /// <summary>Creates a projected decal that shows warm light on the ground below the lamp.</summary>
    private static Projector Pool(Transform lamp, float radius)
    {
        lamp.Rotation = Quaternion.LookRotation(Vector3.Down, Vector3.Forward);
        var light = lamp.Object.Add<Projector>();
        light.Material = new Material("Level/Decal") { Name = "Pool of light", Color = Warm with { a = 0.55f } };
        light.Material.SetTexture("_ShadowTex", Soft("Pool of light", static (x, y) => 1f - System.MathF.Sqrt(x * x + y * y)));
        (light.OrthographicSize, light.Far) = (radius, 4f);
        return light;
    }

    /// <summary>Creates a texture for a projected decal of light. The function returns the strength at coordinates from -1 to 1.</summary>
    internal static Texture2D Soft(string name, System.Func<float, float, float> light) => PaintedTexture.Fade(name, (x, y) =>
    {
        var strong = System.Math.Clamp(light(x, y), 0f, 1f);
        return strong * strong * (3f - 2f * strong);
    });

    /// <summary>
    /// Adds slanting rain over a rectangle. Its strength follows a story variable: 0 is dry, 1 is drizzle, 2 is heavy rain.
    /// </summary>
    public static void Downpour(this Scenery scenery, Vector3 low, Vector3 high)
    {
        var size = high - low;
        var clouds = new SceneObject("Rain").Add<ParticleSystem>();
        clouds.Transform.Position = new Vector3((low.x + high.x) * 0.5f, high.y + 8f, (low.z + high.z) * 0.5f);
        clouds.Transform.Rotation = Quaternion.LookRotation(new Vector3(-0.18f, -1f, 0f), Vector3.Forward);
        (clouds.Shape, clouds.MaxParticles) = (ParticleShape.Box(new Vector3(size.x, size.z, 0.5f)), 600);
        clouds.EmissionRate = 0f;
        clouds.StartSpeed = new ParticleNumber(11f, 14f);
        clouds.StartLifetime = 0.7f;
        clouds.StartSize = new ParticleNumber(0.25f, 0.5f);
        (clouds.StartColor, clouds.StartRotation) = (new ParticleColor(scenery.Palette.Foam.WithAlpha(0.4f), Color.White.WithAlpha(0.3f)),
            -10f);
        clouds.Renderer.SharedMaterial = CutPaper.Material("Rain", static (x, y) => 0.07f * (1f - y * y) - System.MathF.Abs(x));

        // Invisible particles where raindrops hit the ground. They only emit the rings of the splashes.
        var hits = new SceneObject("Hits").Add<ParticleSystem>();
        hits.Transform.Position = new Vector3((low.x + high.x) * 0.5f, high.y + 0.04f, (low.z + high.z) * 0.5f);
        hits.Transform.Rotation = Quaternion.Euler(-90f, 0f, 0f);
        hits.Shape = ParticleShape.Box(new Vector3(size.x, size.z, 0f));
        hits.MaxParticles = 50;
        hits.EmissionRate = 0f;
        hits.StartSpeed = 0f;
        hits.StartLifetime = 0.05f;
        hits.StartSize = 0f;
        var splashes = new SceneObject("Splashes").Add<ParticleSystem>();
        splashes.Transform.SetParent(hits.Transform, keepWorldPlacement: false);
        splashes.Shape = ParticleShape.Point;
        splashes.MaxParticles = 200;
        splashes.EmissionRate = 0f;
        splashes.StartSpeed = 0.3f;
        splashes.StartLifetime = 0.3f;
        splashes.StartSize = new ParticleNumber(0.1f, 0.2f);
        hits.SubEmitters.Add(new ParticleSubEmitter(splashes, ParticleMoment.Birth));
        splashes.StartColor = scenery.Palette.Foam.WithAlpha(0.6f);
        splashes.SizeOverLifetime = new Curve(new CurveKey(0f, 0.2f), new CurveKey(1f, 1f));
        splashes.ColorOverLifetime = new Gradient([new Gradient.ColorKey(Color.White, 0f)],
            [new Gradient.AlphaKey(1f, 0f), new Gradient.AlphaKey(0f, 1f)]);
        splashes.Renderer.SharedMaterial = CutPaper.Material("Splash",
            static (x, y) => 0.16f - System.MathF.Abs(0.75f - System.MathF.Sqrt(x * x + y * y * 2.4f)));

        var weather = scenery.Weather = clouds.Object.Add<RainController>();
        (weather.splashSystem, weather.cloudRain) = (hits, [clouds]);
        var area = size.x * size.z;
        weather.rainStates =
        [
            new RainState { name = "Dry", splashRate = 0f, cloudRainRate = 0f, rainDropPercentage = 0f },
            new RainState { name = "Drizzle", splashRate = area * 0.25f, cloudRainRate = area * 0.7f, rainDropPercentage = 0.35f },
            new RainState { name = "Pouring", splashRate = area * 0.8f, cloudRainRate = area * 2.2f },
        ];
    }
}
