using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;

/// <summary>
/// Keeps play fluent on slow machines: measures the frames of each room and puts as much work into the level's picture as there is time
/// for. It changes no option, and what the player has chosen holds. What it found out of a room stays with this machine's driver and
/// picture size.
/// </summary>
internal sealed class FluentPicture
{
    /// <summary>A room's first seconds are no measure: music is unpacked, and everything happens for the first time.</summary>
    private const float Settling = 3f;

    /// <summary>Nor is an opening of up to so many seconds: nobody plays yet, or the eye zooms, and nothing of the picture can be
    /// kept.</summary>
    private const float Opening = 15f;

    /// <summary>Pictures a second where more can't be kept.</summary>
    private const int HalfPace = 30;

    /// <summary>Under this name lies the size that a screen has taken instead of the one that it was asked for.</summary>
    private const string SizeOfScreen = "PictureSizeOfScreen";

    private static readonly Dictionary<string, PictureEffort> Efforts = new(StringComparer.Ordinal);

    private readonly VimbrelConfiguration configuration;
    private readonly string room;
    private readonly PictureEffort? effort;
    private float settled, opening;

    static FluentPicture() => CleanStart.Register(Efforts.Clear);

    /// <summary>A room begins behind its curtain.</summary>
    public FluentPicture(VimbrelConfiguration configuration)
    {
        this.configuration = configuration;
        room = string.Create(CultureInfo.InvariantCulture,
            $"PictureEffort {DeviceInfo.GraphicsDevice} {Display.Width}x{Display.Height} {SceneManager.SceneName}");
        // Where frames take no real time there is nothing to choose.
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

    /// <summary>Another size than the screen's own, unless the screen itself has refused that.</summary>
    private bool HasChosenSize =>
        configuration.Resolution.DiffersFromDefaultValue && configuration.Resolution.Value != Preferences.GetText(SizeOfScreen);

    /// <summary>The screen has refused a size: the one that stands now is nobody's choice.</summary>
    public static void NoteRefusal(string resolution) => Preferences.SetText(SizeOfScreen, resolution);

    /// <summary>In each frame, with the time that the last one took.</summary>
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
