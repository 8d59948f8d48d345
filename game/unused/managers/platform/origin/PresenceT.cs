namespace QuenbyCore.Platforms;

/// <summary>The player's status that friends can see.</summary>
public enum PresenceT
{
    INGAME = 0,
}
