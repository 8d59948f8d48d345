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

    /// <summary>Returns the convention that the platform prescribes. Always null, because no supported platform prescribes one.</summary>
    public static BindingStyle? GetPlatformOverride() => null;
}
