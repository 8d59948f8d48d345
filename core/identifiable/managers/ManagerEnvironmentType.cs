namespace QuenbyCore.LegacyManagers;

/// <summary>Whether a manager belongs to the active scene or to the whole run.</summary>
public enum ManagerEnvironmentType
{
    Scene = 0,
    Global = 1,
}
