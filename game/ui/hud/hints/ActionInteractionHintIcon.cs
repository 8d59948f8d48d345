using Engine;
using QuenbyCore.Utility;

/// <summary>Shows on the touch screen what the hero can do with the nearest object.</summary>
public sealed class ActionInteractionHintIcon : Component
{
    public InteractionIconData interactionIconData = null!;
    public Image image = null!;

    /// <summary>Tween that shows the icon at 1 and hides it at 0.</summary>
    public TInterpolator interpolator = null!;

    private Interactable? currentInteractable;
    private string currentUseTitle = "";
    private bool canCurrentlyInteract;

    protected override void OnStart()
    {
        if (PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.Interact is { } interact)
        {
            interact.NearestObjectChanged += HandleNearest;
            HandleNearest(interact.NearestInteractable);
        }

        Updater.UpdateEvent += Refresh;
    }

    protected override void OnDestroyed() => Updater.UpdateEvent -= Refresh;

    private void HandleNearest(Interactable? interactable)
    {
        currentInteractable = interactable;
        canCurrentlyInteract = InteractionHintUtility.CanUse(interactable);
        if (interactable is not null) Choose(interactable.UseTitle);
        interpolator.SetTarget(canCurrentlyInteract ? 1f : 0f);
    }

    private void Refresh()
    {
        if (!currentInteractable.Exists() || !PlayerManager.PlayerManagerAndPlayerExists) return;
        if (currentInteractable.UseTitle != currentUseTitle) Choose(currentInteractable.UseTitle);
        var canInteract = InteractionHintUtility.CanUse(currentInteractable);
        if (canInteract == canCurrentlyInteract) return;
        canCurrentlyInteract = canInteract;
        interpolator.SetT(canInteract ? 1f : 0f);
    }

    private void Choose(string useTitle)
    {
        currentUseTitle = useTitle;
        image.Sprite = interactionIconData.GetInteractionSprite(useTitle);
    }
}
