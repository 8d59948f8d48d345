using Engine;

namespace QuenbyCore.CoreEnvironment;

/// <summary>Name and version of the running program.</summary>
public static class Product
{
    public const string UNKNOWN_BUILD_ID = "UNKNOWN_BUILD";

    public static string ProductName => DeviceInfo.ProductName;
    public static string BuildGuid => UNKNOWN_BUILD_ID;
    public static string ProductVersion => DeviceInfo.ProductVersion;
    public static string EngineVersion => DeviceInfo.EngineVersion;
}
