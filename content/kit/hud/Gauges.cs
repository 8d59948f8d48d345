using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Two glass tubes in the corner: experience outside, hearts inside.</summary>
internal static class Gauges
{
    private const float Edge = 24f;

    /// <summary>How high the pieces are, by a tube's width: their pictures give the shapes.</summary>
    private const float Foot = 0.6875f / 0.75f, Piece = 0.5f / 0.75f;

    public static void Add(RectTransform safe, bool isTouched)
    {
        var width = isTouched ? 40f : 56f;
        var panel = isTouched ? Area(safe, "Gauges").At(0f, 1f, 200f, 250f, new Vector2(Edge, -Edge)) : Area(safe, "Gauges")
            .At(0f, 0f, 200f, 700f, new Vector2(Edge, Edge));
        var bars = panel.Object.Add<BarUIController>();
        bars.fading = panel.Object.Add<BarUIFading>();
        (bars.fading.canvas = panel.Object.Add<CanvasGroup>()).Alpha = 0f;

        // The one that lies inside comes to life first: the other follows its height.
        var hearts = Tube<HealthBarUI>(panel, "Hearts", width, width + 8f);
        var experience = Tube<XPBarUI>(panel, "Experience", width, 0f);
        (bars.healthBar, bars.XPBar) = (hearts.Gauge, experience.Gauge);
        // The glass before it takes some of its light.
        Fill(hearts.Gauge, new Color(1f, 0.24f, 0.2f), new Color(1f, 0.66f, 0.4f));
        Fill(experience.Gauge, new Color(0.36f, 0.72f, 1f), new Color(0.8f, 0.94f, 1f));
        (experience.Gauge.HPBar, experience.Gauge.OffsetFromHPBar) = (hearts.Gauge, 1.2f);
        experience.Gauge.steamExitScreenTransform = Area(experience.Gauge, "Steam").At(0.5f, 1f, 10f, 10f);
        experience.Liquid.Color = experience.Surface.Color = new Color(0.36f, 0.72f, 1f);

        var setup = hearts.Gauge.healthSetup;
        (setup.XPBar, setup.liquid, setup.liquidSurface) = (experience.Gauge, hearts.Liquid, hearts.Surface);
        setup.gaugeTop = Area(hearts.Gauge, "Top").At(0.5f, 1f, 10f, 10f);
        setup.paths = Path(panel);
        setup.filamentThreadGlow = Light(hearts.Gauge, "Thread", 6f, Gold).Fade(0.2f, 0.6f);
        setup.filamentFlash = Light(hearts.Gauge, "Flash", width, Cream.WithAlpha(0.7f)).Fade(0.06f, 0.35f);
        hearts.Gauge.blinkingCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(0.12f, 1f), new CurveKey(0.6f, 0f));
        hearts.Gauge.blinkingCurveInCombat = new Curve(new CurveKey(0f, 0f), new CurveKey(0.1f, 1f), new CurveKey(0.5f, 0f),
            new CurveKey(0.8f, 0f));
        setup.healthBarSizeIncreaseAudio =
            new ControlledAudioSourceClip { audioSource = MenuSounds.Source(panel, "Another heart", Sounds.Of("HeartGrow")) };
        setup.filamentSounds = MenuSounds.Source(panel, "Few hearts", Sounds.Of("HeartLow"));
        AddNotch(hearts.Gauge, width);
    }

    private static (T Gauge, Image Liquid, Image Surface) Tube<T>(RectTransform panel, string name, float width, float x)
        where T : BarUI, new()
    {
        float foot = width * Foot, piece = width * Piece;
        var area = Area(panel, name).At(0f, 0f, width, 200f, new Vector2(x, 0f));

        // The liquid stands behind the glass, on the foot's rim.
        var inside = Area(area, "Inside").At(0.5f, 0f, width * 0.56f, 700f, new Vector2(0f, foot * 0.6f));
        var column = inside.Object.Add<VerticalLayoutGroup>();
        column.ChildAlignment = Alignment.Bottom;
        var liquid = Area(inside, "Liquid");
        var surface = Area(liquid, "Surface");
        surface.SetAnchors(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -6f), new Vector2(0f, 6f));

        var gauge = area.Object.Add<T>();
        var setup = gauge.setup;
        setup.sectionParent = Area(area, "Pieces").At(0.5f, 0f, width, 0f);
        setup.barBottom = Part(area, "Gauge/Bottom", width, foot);
        setup.barSection = Part(setup.sectionParent, "Gauge/Section", width, piece);
        setup.barTop = Part(area, "Gauge/Top", width, piece);
        (setup.gauge = liquid.Object.Add<LayoutElement>()).PreferredHeight = 0f;
        setup.fluidGlowInterpolator = area.Tween(0.15f, 0.5f);
        // A foot is higher than a piece; and the liquid ends below the cap.
        gauge.offsetBottom = foot - piece;
        gauge.offsetGauge = -(foot + piece * 1.6f);
        (gauge.liquidDurationGaining, gauge.liquidDurationLosing) = (0.5f, 0.3f);
        return (gauge, liquid.Picture("Gauge/Liquid"), surface.Picture("Gauge/Surface"));
    }

    private static Image Part(RectTransform parent, string picture, float width, float height) =>
        Area(parent, picture).At(0.5f, 0f, width, height).Picture(picture);

    private static void Fill(BarUI gauge, Color color, Color glowing) =>
        (gauge.fluidColor, gauge.fluidGlowColor) = (new Gradient([new(color, 0f)], [new(1f, 0f)]),
            new Gradient([new(glowing, 0f)], [new(1f, 0f)]));

    private static RectTransform Light(BarUI gauge, string name, float width, Color color)
    {
        var light = Area(gauge, name);
        light.SetAnchors(new Vector2(0.5f, 0f), new Vector2(0.5f, 1f), new Vector2(-width / 2f, 40f), new Vector2(width / 2f, -30f));
        light.Picture("Gauge/Liquid").Color = color;
        return light;
    }

    /// <summary>Orbs come from the right, in an arc.</summary>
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
        (mark.healthBar, mark.moveDuration, mark.fadeInterpolator) = (gauge, 0.4f, notch.Fade(0.2f, 0.2f));
    }
}
