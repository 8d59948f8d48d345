using Engine;

/// <summary>What phones and tablets need beyond other machines.</summary>
public static class MobileManager
{
    public static DisplayMode NativeResolution { get; set; }

    public static bool IsTablet => false;
}
