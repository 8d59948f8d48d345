using Engine;

namespace QuenbyCore.CoreEnvironment;

/// <summary>The user of the machine.</summary>
public static class User
{
    public static string UserName => DeviceInfo.UserName;
    public static string UserIdentifier => UserName;
}
