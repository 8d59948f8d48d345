namespace QuenbyCore.LegacyManagers;

/// <summary>The lifetime of a manager: the active scene or the whole program run.</summary>
public enum ManagerEnvironmentType
{
    Scene = 0,
    Global = 1,
}
