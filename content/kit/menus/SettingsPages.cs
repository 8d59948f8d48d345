using Engine;
using Config = VimbrelConfiguration;

namespace Vimbrel.Content;

/// <summary>
/// Builds the settings pages for the main menu and the pause menu. Rows without effect on the current platform are omitted.
/// </summary>
internal static class SettingsPages
{
    public static readonly RuntimePlatformMask Phones = new() { platforms = ["Android", "IOS"] };
    private static readonly RuntimePlatformMask Desktops = new()
    {
        platforms = ["Android", "IOS"], match = RuntimePlatformMask.Match.IsNotPlatform
    };

    /// <summary>Adds the page with the list of settings. The individual pages open next to it.</summary>
    public static MenuPage Add(MenuScreen menu)
    {
        MenuPage language = Language(menu), sound = Sound(menu), controls = Controls(menu), picture = Picture(menu), screen = Screen(menu);
        var settings = menu.Page("MENUITEM_SETTINGS", language, sound, controls, picture, screen);
        settings.Opens("MENUITEM_LANGUAGE", language);
        settings.Opens("MENUITEM_AUDIO", sound);
        settings.Opens("MENUITEM_CONTROLS", controls);
        settings.Opens("MENUITEM_VIDEO", picture);
        settings.Opens("MENUITEM_SCREEN", screen).disableForPlatforms = Phones;
        return settings;
    }

    private static MenuPage Language(MenuScreen menu)
    {
        var page = menu.Leaf("MENUITEM_LANGUAGE");
        page.Choice(
            "MENUITEM_LANGUAGE_LANGUAGE", nameof(Config.Language),
            "MENUENUM_LANGUAGE_ENGLISH", "MENUENUM_LANGUAGE_DANISH", "MENUENUM_LANGUAGE_FRENCH", "MENUENUM_LANGUAGE_ITALIAN",
            "MENUENUM_LANGUAGE_GERMAN",
            "MENUENUM_LANGUAGE_SPANISH", "MENUENUM_LANGUAGE_ARABIC", "MENUENUM_LANGUAGE_JAPANESE", "MENUENUM_LANGUAGE_KOREAN",
            "MENUENUM_LANGUAGE_POLISH",
            "MENUENUM_LANGUAGE_PORTUGUESE", "MENUENUM_LANGUAGE_RUSSIAN", "MENUENUM_LANGUAGE_SIMPLIFIEDCHINESE",
            "MENUENUM_LANGUAGE_TRADITIONALCHINESE",
            "MENUENUM_LANGUAGE_TURKISH", "MENUENUM_LANGUAGE_UKRANIAN", "MENUENUM_LANGUAGE_INDONESIAN", "MENUENUM_LANGUAGE_MALAY",
                "MENUENUM_LANGUAGE_FARSI");
        page.Switch("MENUITEM_LANGUAGE_SUBTITLES", nameof(Config.SubtitlesDialogue));
        page.Switch("MENUITEM_LANGUAGE_SONGS", nameof(Config.SubtitlesSongs));
        page.Switch("MENUITEM_LANGUAGE_CAPTIONS", nameof(Config.SubtitlesClosedCaptions));
        return page;
    }

    private static MenuPage Sound(MenuScreen menu)
    {
        var page = menu.Leaf("MENUITEM_AUDIO");
        page.Slider("MENUITEM_AUDIO_MASTER", nameof(Config.VolumeMaster));
        // Volume sliders play a sample sound. Music needs one only in the pause menu, because it is always playing in the main menu.
        var music = page.Slider("MENUITEM_AUDIO_MUSIC", nameof(Config.VolumeMusic));
        if (menu.Manager.ingameMenu) menu.Sounds.LetHear(music, Mixing.Music, Sounds.Of("TowerChime"));
        var voices = page.Slider("MENUITEM_AUDIO_DIALOGUE", nameof(Config.VolumeDialogue));
        menu.Sounds.LetHear(voices, Mixing.Voice, Sounds.HeroTalk);
        var effects = page.Slider("MENUITEM_AUDIO_SFX", nameof(Config.VolumeSFX));
        menu.Sounds.LetHear(effects, Mixing.SFX, [.. Sounds.SwordHit, .. Sounds.Lever, .. Sounds.HeroLand]);
        return page;
    }

    private static MenuPage Controls(MenuScreen menu)
    {
        var page = menu.Leaf("MENUITEM_CONTROLS");
        Hands(page.Slider("MENUITEM_CONTROLS_VIBRATION", nameof(Config.VibrationLevel)));
        Fingers(page.Switch("MENUITEM_CONTROLS_VIBRATION", nameof(Config.VibrationLevel), most: 1f));
        foreach (var action in (string[])["CONTROL_PLAYER_ATTACK", "CONTROL_PLAYER_DODGE", "CONTROL_PLAYER_USE", "CONTROL_INVENTORY_OPEN"])
            Hands(page.Binding(action));
        Keys(page.Bindings("CONTROL_PLAYER_MOVE_UP", "CONTROL_PLAYER_MOVE_DOWN"));
        Keys(page.Bindings("CONTROL_PLAYER_MOVE_LEFT", "CONTROL_PLAYER_MOVE_RIGHT"));
        Fingers(page.Switch("MENUITEM_TOUCH_MOVETYPE", nameof(Config.DragJoystick)));
        Fingers(page.Switch("MENUITEM_MIRRORCONTROLS", nameof(Config.MirrorControls)));
        return page;
    }

    /// <summary>Shows a row only to players who use a keyboard, mouse or gamepad.</summary>
    private static void Hands(Component row) => row.Object.Add<DisableForControls>().types = [BindingSourceType.Touch];

    /// <summary>Shows a row only to players who use a keyboard or mouse.</summary>
    private static void Keys(Component row) =>
        row.Object.Add<DisableForControls>().types = [BindingSourceType.Touch, BindingSourceType.Device];

    /// <summary>Shows a row only to players who use a touch screen.</summary>
    private static void Fingers(Component row)
    {
        var shown = row.Object.Add<DisableForControls>();
        (shown.types, shown.invert) = ([BindingSourceType.Touch], true);
    }

    private static MenuPage Picture(MenuScreen menu)
    {
        var page = menu.Leaf("MENUITEM_VIDEO");
        page.Slider("MENUITEM_VIDEO_BRIGHTNESS", nameof(Config.Brightness), 0.5f, 1.5f);
        page.Switch("MENUITEM_VIDEO_BLOOM", nameof(Config.Bloom));
        page.Switch("MENUITEM_VIDEO_SCREENSPACELIGHT", nameof(Config.HighQualityDarkness));
        page.Switch("MENUITEM_VIDEO_ANTIALIASING", nameof(Config.AntiAliasing)).disableForPlatforms = Phones;
        page.Choice(
            "MENUITEM_VIDEO_TEXTUREQUALITY", nameof(Config.TextureQuality),
            "MENUENUM_TEXTUREQUALITY_FULL", "MENUENUM_TEXTUREQUALITY_HALF", "MENUENUM_TEXTUREQUALITY_QUARTER").disableForPlatforms = Phones;
        page.Slider("MENUITEM_GRAPHICSQUALITY", nameof(Config.GraphicsQuality), [0f, 1f, 2f]).disableForPlatforms = Desktops;
        page.Switch("MENUITEM_POWERSAVINGMODE", nameof(Config.PowerSavingMode)).disableForPlatforms = Desktops;
        return page;
    }

    private static MenuPage Screen(MenuScreen menu)
    {
        var page = menu.Leaf("MENUITEM_SCREEN");
        page.Switch("MENUITEM_VIDEO_FULLSCREEN", nameof(Config.FullScreen));
        page.Resolution("MENUITEM_VIDEO_ASPECTRATIO", "MENUENUM_ASPECTRATIO_OTHER", "MENUITEM_VIDEO_RESOLUTION", nameof(Config.Resolution));
        page.Switch("MENUITEM_VIDEO_VSYNC", nameof(Config.Vsync));
        page.Slider("MENUITEM_TARGETFRAMERATE", nameof(Config.TargetFrameRate), [30f, 60f, 120f, 240f], showsValue: true);
        // Only levels have a HUD whose safe zone can be shown.
        if (menu.Manager.ingameMenu)
            page.Slider<OverscanMenuComponent>("MENUITEM_VIDEO_OVERSCAN", nameof(Config.OverscanSafeZone), 3f, 13f);
        return page;
    }
}
