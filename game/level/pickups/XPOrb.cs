/*
 * Makes the hero glow on pickup, and adds valuePoints to his XP before despawning resets them.
 */
using Engine;

public sealed class XPOrb : Orb
{
    protected override void OnPickup()
    {
        base.OnPickup();
        PlayerManager.PlayerAppearance?.glow.OrNull()?.Glow();
    }

    protected override void OnOrbCollected()
    {
        if (PlayerManager.Health is { } health) health.XP += valuePoints;
        Despawn();
    }
}
