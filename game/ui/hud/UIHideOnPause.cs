using System;
using Engine;

/// <summary>
/// Shows or hides a part of the HUD when the menu, a pause, the inventory or a large picture opens or closes. One field for each of these
/// defines the reaction.
/// </summary>
public sealed class UIHideOnPause : Component
{
    /// <summary>Tween that shows this part of the HUD at 1 and hides it at 0.</summary>
    public TInterpolator pauseInterpolator = null!;
    public ActivationState menu;
    public ActivationState pause;
    public ActivationState inventory;
    public ActivationState collectibleUILarge;

    [Flags]
    public enum ActivationState
    {
        ShowOnEnter = 1,
        HideOnEnter = 2,
        ShowOnExit = 4,
        HideOnExit = 8,
    }

    protected override void OnStart()
    {
        TimeManager.PauseStateChanged += HandlePause;
        if (IngameUIManager.PauseMenu is { } pauseMenu) pauseMenu.OnActivation += HandleMenu;
        if (IngameUIManager.CollectibleUI?.Large is { } card) card.OnVisibilityStateChanged += HandleCard;
        if (PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.Inventory is { } bag) bag.InventoryChanged += HandleInventory;
    }

    private void Follow(ActivationState rule, bool isEntering)
    {
        var (show, hide) = isEntering ? (ActivationState.ShowOnEnter, ActivationState.HideOnEnter)
            : (ActivationState.ShowOnExit, ActivationState.HideOnExit);
        if ((rule & show) != 0) pauseInterpolator.SetTarget(1f);
        else if ((rule & hide) != 0) pauseInterpolator.SetTarget(0f);
    }

    private void HandlePause(bool isPaused) => Follow(pause, isPaused);
    private void HandleMenu(bool isOpen) => Follow(menu, isOpen);
    private void HandleCard(bool isShown) => Follow(collectibleUILarge, isShown);

    private void HandleInventory(InventoryUpdateState state)
    {
        if (state != InventoryUpdateState.Updated) Follow(inventory, state == InventoryUpdateState.Opened);
    }
}
