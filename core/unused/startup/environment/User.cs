using Engine;

namespace QuenbyCore.CoreEnvironment;

/// <summary>Who uses the machine.</summary>
public static class User
{
    public static string UserName => DeviceInfo.UserName;
    public static string UserIdentifier => UserName;
}
