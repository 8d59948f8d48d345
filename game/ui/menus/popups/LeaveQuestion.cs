using Engine;

/// <summary>Asks whether the player really wants to leave the level. The question says what has been saved.</summary>
public sealed class LeaveQuestion : Component
{
    /// <summary>Asked during a fight, which isn't saved.</summary>
    public RaisePopupMenuPingable duringFight = null!;

    /// <summary>Asked while the game can't be written, for example because the disk is full.</summary>
    public RaisePopupMenuPingable whileUnsaved = null!;

    public RaisePopupMenuPingable otherwise = null!;

    public void Ask() =>
        (CombatManager.InCombat ? duringFight : SaveManager.Instance.HasWriteFailed ? whileUnsaved : otherwise).DoPopup();
}
