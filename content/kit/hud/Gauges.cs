using System;
using Engine;
using QuenbyCore.Identifiable;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Builds the HUD's gauges: two glass tubes in the corner, the outer one for experience, the inner one for hearts.</summary>
internal static class Gauges
{
    /// <summary>Width of both gauges together, in interface units.</summary>
    public const float Width = 200f;

    private const float Edge = 24f, PopSeconds = 0.45f;

    /// <summary>
    /// Heights of the base and of a middle piece, relative to the tube's width. They match the proportions of the images.
    /// </summary>
    private const float Foot = 0.6875f / 0.75f, Piece = 0.5f / 0.75f;

    /// <summary>Width of the inside of a tube, relative to its outer width.</summary>
    private const float Bore = 0.56f;

    private static Sprite? bubbles;

    static Gauges() => CleanStart.Register(static () => bubbles = null);

    public static void Add(RectTransform safe, bool isTouched)
    {
        var width = isTouched ? 40f : 56f;
        var panel = isTouched ? Area(safe, "Gauges").At(0f, 1f, Width, 250f, new Vector2(Edge, -Edge)) : Area(safe, "Gauges")
            .At(0f, 0f, Width, 700f, new Vector2(Edge, Edge));
        var bars = panel.Object.Add<BarUIController>();
        bars.fading = panel.Object.Add<BarUIFading>();
        (bars.fading.canvas = panel.Object.Add<CanvasGroup>()).Alpha = 0f;

        // Created first, because the height of the experience gauge depends on the heart gauge.
        var hearts = Tube<HealthBarUI>(panel, "Hearts", width, width + 8f);
        var experience = Tube<XPBarUI>(panel, "Experience", width, 0f);
        (bars.healthBar, bars.XPBar) = (hearts.Gauge, experience.Gauge);
        // The colours are brighter than they should appear, because the glass in front darkens them.
        Fill(hearts.Gauge, new Color(1f, 0.24f, 0.2f), new Color(1f, 0.66f, 0.4f));
        LetGlow(experience, new Color(0.36f, 0.72f, 1f), new Color(0.45f, 1f, 1f));
        (experience.Gauge.HPBar, experience.Gauge.OffsetFromHPBar) = (hearts.Gauge, 1.2f);
        experience.Gauge.group = experience.Gauge.Object.Add<CanvasGroup>();
        experience.Gauge.steamExitScreenTransform = Area(experience.Gauge, "Steam").At(0.5f, 1f, 10f, 10f);

        var setup = hearts.Gauge.healthSetup;
        setup.XPBar = experience.Gauge;
        setup.liquid = hearts.Liquid;
        setup.liquidSurface = hearts.Surface;
        setup.gaugeTop = Area(hearts.Gauge, "Top").At(0.5f, 1f, 10f, 10f);
        setup.paths = Path(panel);
        setup.filamentThreadGlow = Light(hearts.Gauge, "Thread", width, 0.1f, Gold).Fade(0.2f, 0.6f);
        setup.filamentFlash = Light(hearts.Gauge, "Flash", width, Bore, Cream.WithAlpha(0.7f)).Fade(0.06f, 0.35f);
        hearts.Gauge.blinkingCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(0.12f, 1f), new CurveKey(0.6f, 0f));
        hearts.Gauge.blinkingCurveInCombat = new Curve(new CurveKey(0f, 0f), new CurveKey(0.1f, 1f), new CurveKey(0.5f, 0f),
            new CurveKey(0.8f, 0f));
        setup.healthBarSizeIncreaseAudio =
            new ControlledAudioSourceClip { audioSource = MenuSounds.Source(panel, "Another heart", Sounds.Of("HeartGrow")) };
        // Unlike the other sounds of the gauges, the heartbeat must pause with the game.
        setup.lowHealthLoop = panel.Object.Speaker("Heart", Sounds.Of("HeartBeat"), Mixing.Signs);
        (setup.lowHealthLoop.Loop, setup.lowHealthLoop.CachedAudioSource.Volume) = (true, 0f);
        hearts.Gauge.valueChangeAudio = MenuSounds.Source(panel, "Hearts", Sounds.Of("HealthStep"));
        hearts.Gauge.playAudioOnIncrease = hearts.Gauge.playAudioOnDecrease = true;
        setup.filamentSounds = MenuSounds.Source(panel, "Few hearts", Sounds.Of("HeartLow"));
        AddNotch(hearts.Gauge, width);
        AddGrowth(panel, setup, experience.Gauge);
    }

    /// <summary>
    /// Adds the effects for an additional heart: steam rises from the experience gauge, then both gauges are briefly enlarged, and sparks
    /// appear where they get longer.
    /// </summary>
    private static void AddGrowth(RectTransform panel, HealthBarUI.HealthBarInspectorSetup setup, XPBarUI experience)
    {
        // The steam is a particle effect in the level, directly in front of the camera.
        var steam = new SceneObject("Steam").Add<XPSteam>();
        steam.Transform.SetParent(panel, keepWorldPlacement: false);
        var plume = Bursts.MakePlume();
        plume.Transform.SetParent(steam.Transform, keepWorldPlacement: false);
        (steam.xpBar, steam.particles) = (experience, [plume]);
        steam.steamStartAudio = new ControlledAudioSourceClip { audioSource = MenuSounds.Source(panel, "Hiss", Sounds.Of("Steam")) };
        setup.XPSteam = steam;

        var jump = new AnimatorController("Gauges").Trigger(nameof(HealthBarUI.BarContainerAnimationStates.Increase));
        var body = jump.Layer("Body");
        var still = body.State("Still");
        var grows = body.State("Grows", Pop(Pop(new AnimationClip("Jump", PopSeconds), "Hearts", 1f, 1.1f), "Experience", 1f, 1.1f));
        still.To(grows).When(nameof(HealthBarUI.BarContainerAnimationStates.Increase));
        grows.To(still).After(1f);
        setup.barContainerAnimator = Animate(panel, jump);

        const string hearts = nameof(HealthBarUI.ParticleAnimationStates.HPParticles),
            points = nameof(HealthBarUI.ParticleAnimationStates.XPParticles);
        var fly = new AnimatorController("Sparks").Trigger(hearts).Trigger(points);
        body = fly.Layer("Body");
        still = body.State("Still");
        foreach (var name in (string[])[hearts, points])
        {
            var flies = body.State(name, Pop(new AnimationClip(name, PopSeconds), name, 0f, 1.5f));
            still.To(flies).When(name);
            flies.To(still).After(1f);
        }

        var sparks = Area(setup.gaugeTop, "Sparks");
        // Adds a spark to each gauge. The experience gauge is to the left of the heart gauge.
        foreach (var (name, x) in ((string, float)[])[(hearts, 0f), (points, -64f)])
        {
            var spark = Area(sparks, name).At(0.5f, 0.5f, 90f, 90f, new Vector2(x, 0f));
            spark.Picture("Gauge/Spark");
            spark.LocalScale = Vector3.Zero;
        }

        setup.increaseParticlesAnimator = Animate(sparks, fly);
    }

    /// <summary>Adds keys to a clip that scale an element briefly to another size.</summary>
    private static AnimationClip Pop(AnimationClip clip, string path, float size, float over) =>
        clip.Resize(path, (0f, Vector3.One * size), (0.14f, Vector3.One * over), (PopSeconds, Vector3.One * size));

    private static ControlledAnimator Animate(RectTransform thing, AnimatorController controller)
    {
        var animator = thing.Object.Add<Animator>();
        animator.Controller = controller;
        var controlled = thing.Object.Add<ControlledAnimator>();
        controlled.SetControlledObject(animator);
        return controlled;
    }

    private static (T Gauge, Image Liquid, Image Surface) Tube<T>(RectTransform panel, string name, float width, float x)
        where T : BarUI, new()
    {
        float foot = width * Foot, piece = width * Piece;
        var area = Area(panel, name).At(0f, 0f, width, 200f, new Vector2(x, 0f));

        // The liquid is behind the glass and starts at the rim of the base.
        var inside = Area(area, "Inside").At(0.5f, 0f, width * Bore, 700f, new Vector2(0f, foot * 0.6f));
        var column = inside.Object.Add<VerticalLayoutGroup>();
        column.ChildAlignment = Alignment.Bottom;
        var liquid = Area(inside, "Liquid");
        var surface = Area(liquid, "Surface");
        // The surface covers the top 12 units of the liquid's area, because the waves of the liquid's shader end slightly lower.
        surface.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -12f), Vector2.Zero);

        var gauge = area.Object.Add<T>();
        var setup = gauge.setup;
        setup.sectionParent = Area(area, "Pieces").At(0.5f, 0f, width, 0f);
        setup.barBottom = Part(area, "Gauge/Bottom", width, foot);
        setup.barSection = Part(setup.sectionParent, "Gauge/Section", width, piece);
        setup.barTop = Part(area, "Gauge/Top", width, piece);
        (setup.gauge = liquid.Object.Add<LayoutElement>()).PreferredHeight = 0f;
        setup.fluidGlowInterpolator = area.Tween(0.15f, 0.5f);
        // These offsets are necessary because the base is higher than a middle piece, and because the liquid ends below the cap.
        gauge.offsetBottom = foot - piece;
        gauge.offsetGauge = -(foot + piece * 1.6f);
        (gauge.liquidDurationGaining, gauge.liquidDurationLosing) = (0.5f, 0.3f);
        return (gauge, Fluid(liquid), surface.Picture("Gauge/Surface"));
    }

    /// <summary>Fills an area with liquid. Its waves and bubbles keep their size at every fill level.</summary>
    private static Image Fluid(RectTransform area)
    {
        var fluid = area.Picture(null);
        (fluid.Sprite, fluid.Material) = (bubbles ??= MakeBubbles(), new Material("Interface/Liquid") { Name = "Liquid" });
        area.Object.Add<KeepTextureScale>().img = fluid;
        return fluid;
    }

    private static Sprite MakeBubbles()
    {
        const int size = 64;
        (int X, int Y, int Radius)[] places = [(12, 14, 5), (40, 8, 3), (27, 34, 4), (52, 44, 6), (10, 52, 3)];
        var picture = new Texture2D(size, size, mips: true) { Name = "Bubbles", Filter = TextureFilter.SmoothMips };
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                var isInside = Array.Exists(places, bubble => (x - bubble.X) * (x - bubble.X) + (y - bubble.Y) * (y - bubble.Y)
                    < bubble.Radius * bubble.Radius);
                var tone = isInside ? 1f : 0.84f;
                picture.SetPixel(x, y, new Color(tone, tone, tone));
            }
        }

        return new Sprite(picture, new Rect(0f, 0f, size, size), new Vector2(0.5f, 0.5f), 100f, default) { Name = "Bubbles" };
    }

    private static Image Part(RectTransform parent, string picture, float width, float height) =>
        Area(parent, picture).At(0.5f, 0f, width, height).Picture(picture);

    private static void Fill(BarUI gauge, Color color, Color glowing) =>
        (gauge.fluidColor, gauge.fluidGlowColor) = (new Gradient([new(color, 0f)], [new(1f, 0f)]),
            new Gradient([new(glowing, 0f)], [new(1f, 0f)]));

    /// <summary>Makes the liquid change its colour while it glows. The heart gauge does this by itself.</summary>
    private static void LetGlow((XPBarUI Gauge, Image Liquid, Image Surface) tube, Color color, Color glowing)
    {
        tube.Gauge.setup.fluidGlowInterpolator.interpolateeBehaviours = [Glows(tube.Liquid), Glows(tube.Surface)];

        ImageColorInterpolatee Glows(Image image)
        {
            var glow = image.Object.Add<ImageColorInterpolatee>();
            (glow.image, glow.originColor, glow.destinationColor) = (image, color, glowing);
            return glow;
        }
    }

    /// <summary>Adds a light inside the tube, from the base to the cap.</summary>
    /// <param name="width">Width of the tube.</param>
    /// <param name="share">Width of the light, relative to that of the tube.</param>
    private static RectTransform Light(BarUI gauge, string name, float width, float share, Color color)
    {
        var light = Area(gauge, name);
        var side = width * share / 2f;
        // The area of the gauge is higher than the visible tube by the height of the base.
        light.SetAnchors(new Vector2(0.5f, 0f), new Vector2(0.5f, 1f), new Vector2(-side, width * Foot * 0.8f),
            new Vector2(side, -width * (Foot + Piece * 0.8f)));
        light.Picture("Gauge/Liquid").Color = color;
        return light;
    }

    /// <summary>Creates the path on which orbs fly to the gauge: from the right, in an arc.</summary>
    private static OrbPaths Path(RectTransform panel)
    {
        var paths = Area(panel, "Orbs' way").Object.Add<OrbPaths>();
        var line = new SceneObject("Way").Add<BezierLine>();
        line.Transform.SetParent(paths.Transform, keepWorldPlacement: false);
        foreach (var (name, at, handle) in ((string, Vector3, Vector3)[])[("1", default, new(0f, 160f, 0f)),
            ("2", new(100f, 0f, 0f), new(0f, 120f, 0f))])
        {
            var point = new SceneObject(name).Add<BezierPoint>();
            point.Transform.SetParent(line.Transform, keepWorldPlacement: false);
            (point.Transform.LocalPosition, point.LocalControlPoint1) = (at, handle);
        }

        return paths;
    }

    private static void AddNotch(HealthBarUI gauge, float width)
    {
        var notch = Area(gauge, "Notch").At(0.5f, 0f, width + 12f, 5f);
        notch.Picture(null).Color = Gold;
        var mark = notch.Object.Add<HealthRegenMaxUI>();
        mark.healthBar = gauge;
        mark.moveDuration = 0.4f;
        mark.fadeInterpolator = notch.Fade(0.2f, 0.2f);
    }
}
