using Engine;
using QuenbyCore.Utility;

/// <summary>Replaces the icon for using an object by an inventory icon where the hero can place an item.</summary>
public sealed class UseItemInteractionHintIcon : Component
{
    /// <summary>Tween that shows the inventory icon at 1 and hides it at 0.</summary>
    public TInterpolator interpolator = null!;

    private Interactable? currentInteractable;
    private bool canCurrentlyUseItem;

    protected override void OnStart()
    {
        if (PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.Interact is { } interact)
            interact.NearestObjectChanged += HandleNearest;
        Updater.UpdateEvent += Refresh;
    }

    protected override void OnDestroyed() => Updater.UpdateEvent -= Refresh;

    private void HandleNearest(Interactable? interactable)
    {
        currentInteractable = interactable;
        canCurrentlyUseItem = InteractionHintUtility.CanPlaceItem(interactable);
        interpolator.SetTarget(canCurrentlyUseItem ? 1f : 0f);
    }

    private void Refresh()
    {
        if (!currentInteractable.Exists() || !PlayerManager.PlayerManagerAndPlayerExists) return;
        var canUseItem = InteractionHintUtility.CanPlaceItem(currentInteractable);
        if (canUseItem == canCurrentlyUseItem) return;
        canCurrentlyUseItem = canUseItem;
        interpolator.SetT(canUseItem ? 1f : 0f);
    }
}
