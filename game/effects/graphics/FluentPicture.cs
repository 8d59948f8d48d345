using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;

/// <summary>
/// Keeps the frame rate high on slow machines: measures the frame times of each room and adapts the rendering quality. The player's options
/// have priority. The result for a room is stored for the graphics driver and screen size.
/// </summary>
internal sealed class FluentPicture
{
    /// <summary>
    /// Seconds at the start of a room that aren't measured, because music is decompressed and many things happen for the first time.
    /// </summary>
    private const float Settling = 3f;

    /// <summary>
    /// Maximum duration in seconds of a room's opening, in which frame times aren't measured. During the opening, the hero can't walk yet,
    /// or the camera zooms and no part of the previous frame can be reused.
    /// </summary>
    private const float Opening = 15f;

    /// <summary>Frame rate on machines that can't keep a higher one.</summary>
    private const int HalfPace = 30;

    /// <summary>Preferences key of the resolution that was used because the screen refused the requested one.</summary>
    private const string SizeOfScreen = "PictureSizeOfScreen";

    private static readonly Dictionary<string, PictureEffort> Efforts = new(StringComparer.Ordinal);

    private readonly VimbrelConfiguration configuration;
    private readonly string room;
    private readonly PictureEffort? effort;
    private float settled, opening;

    static FluentPicture() => CleanStart.Register(Efforts.Clear);

    /// <summary>Created at the start of a room, while the screen is still covered.</summary>
    public FluentPicture(VimbrelConfiguration configuration)
    {
        this.configuration = configuration;
        room = string.Create(CultureInfo.InvariantCulture,
            $"PictureEffort {DeviceInfo.GraphicsDevice} {Display.Width}x{Display.Height} {SceneManager.SceneName}");
        // No frame times are measured on a simulated host.
        if (Time.FrameWork <= 0.0) return;
        if (!Efforts.TryGetValue(room, out effort))
            Efforts.Add(room, effort = new PictureEffort(Preferences.GetInt(room, DrawsWithoutCard ? PictureEffort.WithoutCard : 0)));
        Display.KeepsStillScenery = DrawsWithoutCard;
        effort.MayShrink = !HasChosenSize;
        effort.DisplayTime = Display.VerticalSync > 0 ? 1.05 / Display.Mode.RefreshRate : 0.0;
        effort.BeginRoom();
        Apply();
    }

    private static bool DrawsWithoutCard =>
        DeviceInfo.GraphicsDevice.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase)
            || DeviceInfo.GraphicsDevice.Contains("softpipe", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Whether the player has chosen a resolution. False for the default resolution, and for one that was set because the screen had
    /// refused the player's choice.
    /// </summary>
    private bool HasChosenSize =>
        configuration.Resolution.DiffersFromDefaultValue && configuration.Resolution.Value != Preferences.GetText(SizeOfScreen);

    /// <summary>
    /// Called when the screen has refused a resolution. Stores the resolution that is used instead, so that it doesn't count as the
    /// player's choice.
    /// </summary>
    public static void NoteRefusal(string resolution) => Preferences.SetText(SizeOfScreen, resolution);

    /// <summary>Evaluates the duration of the last frame, to choose a suitable image quality. Called once per frame.</summary>
    public void Measure()
    {
        if (effort is null) return;
        if (TimeManager.IsPaused || SceneManager.IsChangingScene || !Display.IsSeen)
        {
            settled = 0f;
            return;
        }

        settled += Time.UnscaledDelta;
        var isOpening = (Display.KeepsStillScenery && !Display.HasTakenStillScenery)
            || (PlayerManager.PlayerManagerAndPlayerExists && !PlayerManager.CanWalk);
        if (isOpening && (opening += Time.UnscaledDelta) < Opening) return;
        if (settled > Settling && effort.Note(Time.FrameWork)) Apply();
    }

    private void Apply()
    {
        var step = PictureEffort.Steps[effort!.Level];
        (Display.PictureShare, Display.SmoothsQuickly) = (step.Share, step.SmoothsQuickly);
        Display.SteadyFrameRate = effort.IsHalved && !configuration.TargetFrameRate.DiffersFromDefaultValue ? HalfPace : 0;
        if (Preferences.GetInt(room, -1) == effort.Level) return;
        Preferences.SetInt(room, effort.Level);
        Preferences.FlushSoon();
    }
}
