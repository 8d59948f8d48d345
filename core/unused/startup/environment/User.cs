using Engine;

namespace QuenbyCore.CoreEnvironment;

public static class User
{
    public static string UserName => DeviceInfo.UserName;
    public static string UserIdentifier => UserName;
}
