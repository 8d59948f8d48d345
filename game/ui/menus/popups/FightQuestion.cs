using Engine;

/// <summary>Asks one question during a fight, and another one at other times.</summary>
public sealed class FightQuestion : Component
{
    public RaisePopupMenuPingable duringFight = null!;
    public RaisePopupMenuPingable otherwise = null!;

    public void Ask() => (CombatManager.InCombat ? duringFight : otherwise).DoPopup();
}
