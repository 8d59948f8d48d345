using Engine;

/// <summary>What the device's language says about its player.</summary>
public static class CultureUtility
{
    public static BindingStyle GetCulturalBindingStyle() =>
        GetPlatformOverride() ?? (IsOriental() ? BindingStyle.Oriental : BindingStyle.Occidental);
    public static bool IsOriental() => IsOriental(DeviceInfo.Language);

    public static bool IsOriental(string systemLanguage) =>
        systemLanguage is "Chinese" or "Chinese (Simplified)" or "Chinese (Traditional)" or "Japanese" or "Korean" or "Thai"
            or "Vietnamese";

    /// <summary>Some platforms prescribe a style; none of ours does.</summary>
    public static BindingStyle? GetPlatformOverride() => null;
}
