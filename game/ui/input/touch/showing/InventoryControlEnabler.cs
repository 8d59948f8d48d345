using Engine;

/// <summary>Shows the inventory button while the hero has items, and highlights it where he can place one.</summary>
public sealed class InventoryControlEnabler : TouchControlEnabler
{
    public Sprite? inventoryClosedSprite;
    public Sprite? inventoryOpenSprite;
    public Sprite? inventoryCanUseItemSprite;

    private TouchButtonControlNonAlloc? button;
    private TouchControlAnimator? animator;
    private Interactable? currentInteractable;
    private bool canCurrentlyPlaceItem;

    protected override bool IsActive => PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.Inventory?.HasItems == true;

    protected override void InitializeInternal()
    {
        (button, animator) = (Get<TouchButtonControlNonAlloc>(), Get<TouchControlAnimator>());
        if (!PlayerManager.PlayerManagerAndPlayerExists) return;
        if (PlayerManager.Inventory is { } inventory)
        {
            inventory.InventoryChanged -= HandleInventory;
            inventory.InventoryChanged += HandleInventory;
        }

        if (PlayerManager.Interact is not { } interact) return;
        interact.NearestObjectChanged -= HandleNearest;
        interact.NearestObjectChanged += HandleNearest;
    }

    protected override void UpdateInternal()
    {
        if (!currentInteractable.Exists() || InteractionHintUtility.CanPlaceItem(currentInteractable) is var canPlace
            && canPlace == canCurrentlyPlaceItem)
            return;
        ShowPlacement(!canCurrentlyPlaceItem);
    }

    protected override void OnEnabled()
    {
        if (button is not null) ShowPlacement(canCurrentlyPlaceItem);
    }

    private void HandleNearest(Interactable? interactable)
    {
        currentInteractable = interactable;
        ShowPlacement(InteractionHintUtility.CanPlaceItem(interactable));
    }

    private void HandleInventory(InventoryUpdateState state)
    {
        if (state == InventoryUpdateState.Opened) Show(inventoryOpenSprite);
        else if (state == InventoryUpdateState.Closed) ShowPlacement(InteractionHintUtility.CanPlaceItem(currentInteractable));
    }

    private void ShowPlacement(bool canPlace)
    {
        canCurrentlyPlaceItem = canPlace;
        if (canPlace) animator.OrNull()?.StartAnimating(TouchControlAnimationType.InteractionAvailableFlash, loop: false);
        SetState(canPlace ? TouchControlState.Active : TouchControlState.Default);
        Show(canPlace ? inventoryCanUseItemSprite : inventoryClosedSprite);
    }

    private void Show(Sprite? sprite)
    {
        if (button.Exists()) button.Button.IdleSprite = sprite;
    }
}
