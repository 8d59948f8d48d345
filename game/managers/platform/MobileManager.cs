using Engine;

/// <summary>What phones and tablets need beyond other machines.</summary>
public static class MobileManager
{
    static MobileManager() => CleanStart.Register(static () => NativeResolution = default);

    public static DisplayMode NativeResolution { get; set; }

    public static bool IsTablet => false;
}
