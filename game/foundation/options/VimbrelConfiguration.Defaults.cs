using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using QuenbyCore.Versioning;

/// <summary>Default values that depend on the device, the build or the command line.</summary>
public sealed partial class VimbrelConfiguration
{
    /// <summary>
    /// Returns the screen's largest resolution: the greatest width, then the greatest height, then the highest refresh rate.
    /// </summary>
    public static DisplayMode GetNativeResolution() => GetNativeResolution(Display.Modes, Display.Mode);

    public static bool GetAntiAliasingDefaults() => true;
    public static bool GetVsync() => false;

    /// <summary>Whether the darkness is drawn in high quality by default. Handheld devices are too slow for that.</summary>
    public static bool GetHighQualityDarkness() => !DeviceInfo.IsHandheld;

    public static float GetGraphicsQualityDefaults() => 2f;
    public static bool GetPowerSaveModeDefault() => true;
    public static bool GetBloomDefaults() => true;
    public static float GetDefaultOverscan() => 3f;
    public static bool CheatsTeleportDefault() => false;
    public static bool GetDefaultLowQualityMode() => true;
    public static bool GetDefaultNoProjectorMode() => false;

    public static float GetTargetFrameRate() => Display.Mode.RefreshRate;

    public static Language GetSystemLanguage() =>
        Version.Metadata.HasKey("vorlip") ? global::Language.ChineseSimplified : GetLanguage(DeviceInfo.Language, DeviceInfo.Locale);

    /// <summary>
    /// Whether violence is reduced by default. If the build doesn't specify this, violence is reduced for players whose system language is
    /// Chinese.
    /// </summary>
    public static bool GetLowViolenceDefaults() => Version.Metadata.TryGetValue("LowViolence", out bool isLow)
        ? isLow
        : GetSystemLanguage() is global::Language.ChineseSimplified or global::Language.ChineseTraditional;

    public static bool GetPerformangeMonitorDefault() => CommandLineArgumentUtility.ContainsArgument("-perfmon");

    internal static DisplayMode GetNativeResolution(IReadOnlyList<DisplayMode> modes, DisplayMode current) =>
        modes.Count == 0 ? current : modes.OrderBy(static mode => mode.Width).ThenBy(static mode => mode.Height)
            .ThenBy(static mode => mode.RefreshRate).Last();

    /// <summary>
    /// Returns the game language that matches the device's language and locale. Returns English for Danish and for unsupported languages.
    /// </summary>
    internal static Language GetLanguage(string systemLanguage, string locale) => systemLanguage switch
    {
        "Arabic" => global::Language.Arabic,
        "Chinese" or "Chinese (Simplified)" => global::Language.ChineseSimplified,
        "Chinese (Traditional)" => global::Language.ChineseTraditional,
        "French" => global::Language.French,
        "German" => global::Language.German,
        "Indonesian" => global::Language.Indonesian,
        "Italian" => global::Language.Italian,
        "Japanese" => global::Language.Japanese,
        "Korean" => global::Language.Korean,
        "Polish" => global::Language.Polish,
        "Portuguese" => global::Language.Portuguese,
        "Russian" => global::Language.Russian,
        "Spanish" => global::Language.Spanish,
        "Turkish" => global::Language.Turkish,
        "Ukrainian" => global::Language.Ukrainian,
        // Languages that can have several names are identified by the locale instead.
        _ => locale.Split('-', '_')[0] switch
        {
            "fa" => global::Language.Farsi,
            "ms" => global::Language.Malay,
            _ => global::Language.English
        },
    };
}
