namespace QuenbyCore.Persistence;

/// <summary>Settings that belong to the device, or to the player wherever they play.</summary>
public enum DataLocality
{
    Local = 0,
    Roaming = 1,
}
