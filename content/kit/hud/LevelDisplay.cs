using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Builds the HUD of the levels.</summary>
internal static class LevelDisplay
{
    /// <summary>Default duration of fades, in seconds.</summary>
    public const float Quick = 0.18f;

    private const float Edge = 24f;

    /// <param name="isTouched">Whether the HUD is for a touch screen: without button prompts, and with gauges that make room for the touch
    /// controls.</param>
    public static IngameUIManager Make(bool isTouched)
    {
        var display = new SceneObject(nameof(IngameUIManager), typeof(RectTransform)).Add<IngameUIManager>();
        var canvas = Layer(display, "Display", CanvasOrder.Hud);
        canvas.Object.Add<NearCanvas>();
        display.uiEnabledGroup = canvas.Object.Add<CanvasGroup>();
        AddBars(canvas);
        var safe = Area(canvas, "Safe");
        AddFrame(safe);
        Gauges.Add(safe, isTouched);
        AddLevelName(safe);
        AddObjective(safe);
        var subtitles = AddSubtitles(safe);
        if (isTouched)
        {
            Prompts.AddTouched(safe);
            ItemWheel.AddArrows(safe);
            PhotoFrame.Add(safe);
            AddTaps(canvas);
        }
        else
        {
            Prompts.Add(safe, subtitles);
        }

        ItemWheel.Make(display);
        PauseMenu.Add(display);
        AlbumCards.Make(isTouched).Transform.SetParent(display.Transform, keepWorldPlacement: false);
        return display;
    }

    /// <summary>Hides a part of the HUD while the menu or a large album picture is open.</summary>
    public static void HideBehindMenus(RectTransform part)
    {
        const UIHideOnPause.ActivationState rule = UIHideOnPause.ActivationState.HideOnEnter | UIHideOnPause.ActivationState.ShowOnExit;
        var cover = part.Object.Add<UIHideOnPause>();
        (cover.menu, cover.collectibleUILarge) = (rule, rule);
        cover.pauseInterpolator = part.Fade(Quick, Quick);
        cover.pauseInterpolator.t = 1f;
    }

    private static RectTransform Layer(Component display, string name, int order)
    {
        var layer = Area(display, name);
        layer.Object.Add<Canvas>().Order = order;
        return layer;
    }

    /// <summary>Shows a puff of paper where the player taps the level.</summary>
    private static void AddTaps(RectTransform canvas)
    {
        if (Bursts.Dust is not { } dust) return;
        var taps = canvas.Object.Add<TapParticles>();
        taps.particlesTemplateW00 = taps.particlesTemplateW01 = taps.particlesTemplateW02 = taps.particlesTemplateW03 =
            taps.particlesTemplateW04 = [dust];
    }

    private static void AddBars(RectTransform canvas)
    {
        var bars = Area(canvas, "Black bars");
        bars.Object.Add<VerticalLayoutGroup>();
        foreach (var name in (string[])["Above", "Visible", "Below"])
        {
            var bar = Area(bars, name);
            bar.Object.Add<LayoutElement>().FlexibleHeight = name == "Visible" ? 1f : 0f;
            if (name != "Visible") bar.Picture(null).Color = Color.Black;
        }

        bars.Object.Add<BlackBars>();
    }

    /// <summary>Adds a frame that marks the safe zone while the player adjusts its size.</summary>
    private static void AddFrame(RectTransform safe)
    {
        var frame = Area(safe, "Frame");
        foreach (var (from, to) in ((Vector2, Vector2)[])[(new(0f, 0f), new(1f, 0f)), (new(0f, 1f), new(1f, 1f)),
            (new(0f, 0f), new(0f, 1f)), (new(1f, 0f), new(1f, 1f))])
        {
            var line = Area(frame, "Line");
            line.SetAnchors(from, to, new Vector2(-3f, -3f), new Vector2(3f, 3f));
            line.Picture(null).Color = Gold;
        }

        var zone = safe.Object.Add<SafeZone>();
        zone.safeZoneVisualizer = frame.Object.Add<CanvasGroup>();
        (zone.safeZoneVisualizer.Alpha, zone.safeZoneVisualizer.BlocksPointer) = (0f, false);
    }

    private static void AddLevelName(RectTransform safe)
    {
        var area = Area(safe, "Level's name").At(0.5f, 0.5f, 1600f, 130f, new Vector2(0f, 200f));
        var name = area.Object.Add<LevelTextUI>();
        name.textBox = area.Words(96f, Cream, Alignment.Center, TextType.Header, TextStyle.LargeOutline);
        name.textInterpolator = area.Fade(0.5f, 0.5f);
    }

    private static void AddObjective(RectTransform safe)
    {
        var place = Area(safe, "Objective's place").At(0.5f, 1f, 900f, 130f, new Vector2(0f, -Edge));
        var placement = place.Object.Add<ObjectiveUIPlacement>();
        // While the pause menu is open, the objective is shown next to it.
        placement.menuAnchor = new Vector2(0.64f, 1f);
        var area = Area(place, "Objective");
        var line = area.Object.Add<ObjectiveUI>();
        line.textBox = area.Words(40f, Cream, Alignment.Top, TextType.Body, TextStyle.Outline);
        line.textBox.Wrapping = true;
        line.objectiveUpdatedSound =
            new ControlledAudioSourceClip { audioSource = MenuSounds.Source(place, "Something to do", Sounds.Of("Objective")) };
        line.interpolation = area.Fade(Quick, Quick);
        line.iconTransform = Area(area, "Sign").At(0.5f, 0.5f, 64f, 12f);
    }

    /// <summary>Adds two lines for subtitles. The newest line is the lower one.</summary>
    private static SubtitleContainer AddSubtitles(RectTransform safe)
    {
        const float height = 56f;
        var area = Area(safe, "Subtitles").At(0.5f, 0f, 1200f, height * 2f, new Vector2(0f, Edge));
        var lines = area.Object.Add<SubtitleContainer>();
        lines.subtitles = new SubtitleText?[2];
        for (var i = 0; i < lines.subtitles.Length; i++)
        {
            var line = Area(area, $"Line {i + 1}").At(0.5f, 0f, 1200f, height, new Vector2(0f, i * height));
            var words = line.Words(44f, Cream, Alignment.Center, TextType.Body, TextStyle.Outline);
            words.Fit([44f, 38f, 32f]);
            (lines.subtitles[i] = line.Object.Add<SubtitleText>())!.texts = [words];
        }

        return lines;
    }
}
