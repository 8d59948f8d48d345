using Engine;

/// <summary>Derives the player's regional conventions from the device's language.</summary>
public static class CultureUtility
{
    public static BindingStyle GetCulturalBindingStyle() =>
        GetPlatformOverride() ?? (IsOriental() ? BindingStyle.Oriental : BindingStyle.Occidental);
    public static bool IsOriental() => IsOriental(DeviceInfo.Language);

    public static bool IsOriental(string systemLanguage) =>
        systemLanguage is "Chinese" or "Chinese (Simplified)" or "Chinese (Traditional)" or "Japanese" or "Korean" or "Thai"
            or "Vietnamese";

    /// <summary>
    /// Returns which of two buttons must confirm according to the platform's rules. Always null, because no supported platform has such a
    /// rule.
    /// </summary>
    public static BindingStyle? GetPlatformOverride() => null;
}
