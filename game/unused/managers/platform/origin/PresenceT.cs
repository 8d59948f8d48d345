namespace QuenbyCore.Platforms;

/// <summary>What the player's friends see him do.</summary>
public enum PresenceT
{
    INGAME = 0,
}
