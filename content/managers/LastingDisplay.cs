using Engine;
using QuenbyCore.Assets;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// Builds the HUD that stays visible across scenes: indicators for saving and loading, and performance data for developers.
/// </summary>
internal static class LastingDisplay
{
    private const float Width = 464f, Height = 56f, Edge = 36f;

    /// <summary>
    /// Vertical position of the saving and loading indicators on touch screens, in interface units. They are directly below the pause
    /// button there.
    /// </summary>
    private const float BelowPause = 780f;

    /// <summary>Seconds to fade the saving indicator in or out.</summary>
    private const float FadeTime = 0.18f;

    /// <summary>
    /// Seconds before the loading indicator appears, so that short loading times don't show it, and seconds to fade it in or out. The fade
    /// is slow, because the indicator would otherwise flash when a level has loaded just after this time.
    /// </summary>
    private const float Patience = 0.5f, SlowFadeTime = 0.5f;

    public static PersistentUIManager Make(BundleMapping signs)
    {
        var stays = new SceneObject(nameof(PersistentUIManager), typeof(RectTransform)).Add<PersistentUIManager>();
        stays.buttonHintsBundle = signs;
        stays.Object.Add<Canvas>().Order = CanvasOrder.Indicator;
        var safe = Area(stays, "Safe");
        safe.Object.Add<SafeZone>();

        var marks = Area(safe, "Marks");
        marks.Object.Add<AboveTouchControls>().height = BelowPause;
        var saving = Mark(marks, "UI_SAVING", row: 0);
        var indicator = saving.Object.Add<SavingIndicator>();
        indicator.interpolator = saving.Fade(FadeTime, FadeTime);
        (indicator.word, indicator.wheel) = (saving.GetInChildren<StaticTextLocalizer>()!, saving.GetInChildren<BusyWheel>()!);

        var loading = Mark(marks, "UI_LOADING", row: 1);
        var wait = loading.Fade(Patience + SlowFadeTime, Patience + SlowFadeTime);
        wait.interpolationIn = wait.interpolationOut = new ExtendedCurve(AfterPatience());
        loading.Object.Add<LoadingIndicator>().interpolator = wait;

        var figures = Area(safe, "Figures").At(1f, 1f, 480f, 36f, new Vector2(-Edge, -Edge / 2f));
        figures.Object.Add<PerformanceMonitor>().text = figures.Words(26f, Cream, Alignment.Right, TextType.Body, TextStyle.Shadow);
        var bar = figures.Object.Add<ValueBar>();
        (bar.backgroundColor, bar.foregroundColor) = (Ink, Gold);
        figures.Get<PerformanceMonitor>()!.bar = bar;
        figures.Object.SetActive(false);
        return stays;
    }

    private static Curve AfterPatience()
    {
        const float end = Patience / (Patience + SlowFadeTime), slope = 1f / (1f - end);
        return new Curve(new CurveKey(0f, 0f, 0f, 0f), new CurveKey(end, 0f, 0f, slope), new CurveKey(1f, 1f, slope, 0f));
    }

    /// <summary>Adds an indicator at the lower right: a word next to a small spinning wheel.</summary>
    private static RectTransform Mark(RectTransform marks, string word, int row)
    {
        var mark = Area(marks, word).At(1f, 0f, Width, Height, new Vector2(-Edge, Edge + row * Height));
        var text = Area(mark, "Word");
        text.SetAnchors(Vector2.Zero, Vector2.One, Vector2.Zero, new Vector2(-Height - 8f, 0f));
        var label = text.Words(30f, Cream, Alignment.Right, TextType.Body, TextStyle.Outline);
        var localizer = text.Object.Add<StaticTextLocalizer>();
        (localizer.LOCALIZATION_localization, localizer.text) = (word, label);
        var wheel = Area(mark, "Wheel").At(1f, 0.5f, Height, Height);
        wheel.Picture("Items/GEAR_MEDIUM");
        wheel.Pivot = new Vector2(0.5f, 0.5f);
        wheel.AnchoredPosition = new Vector2(-Height / 2f, 0f);
        wheel.Object.Add<BusyWheel>().mark = mark.Object.Add<CanvasGroup>();
        return mark;
    }
}
