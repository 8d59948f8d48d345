namespace QuenbyCore.Persistence;

/// <summary>Whether settings belong to the device or to the player on all devices.</summary>
public enum DataLocality
{
    Local = 0,
    Roaming = 1,
}
