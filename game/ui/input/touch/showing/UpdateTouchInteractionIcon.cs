using Engine;

/// <summary>Shows the current function of the touch button for using objects.</summary>
public sealed class UpdateTouchInteractionIcon : Component
{
    public InteractionIconData iconData = null!;

    /// <summary>
    /// Text on the button for actions that need more than a short press, such as holding the button, because the icon can't show this.
    /// </summary>
    public TextElement? words;

    private Interactable? currentInteractable;
    private string currentUseTitle = "";
    private bool canCurrentlyInteract;
    private TouchButtonControlNonAlloc? button;
    private TouchControlAnimator? animator;
    private TouchControlEnabler? controlEnabler;

    protected override void OnStart()
    {
        (button, animator, controlEnabler) = (Get<TouchButtonControlNonAlloc>(), Get<TouchControlAnimator>(), Get<TouchControlEnabler>());
        SaveManager.OnPostLoad += Initialize;
        LocalizationManager.OnLanguageChanged += () => Show(currentInteractable);
        button?.OnControlCreated += Initialize;
        Initialize();
    }

    protected override void OnFrame()
    {
        if (!currentInteractable.Exists() || !PlayerManager.PlayerManagerAndPlayerExists) return;
        if (currentInteractable.UseTitle != currentUseTitle) Show(currentInteractable);
        var canInteract = InteractionHintUtility.CanUse(currentInteractable);
        if (canInteract != canCurrentlyInteract) ShowActivity(canInteract);
    }

    private void Initialize()
    {
        if (!PlayerManager.PlayerManagerAndPlayerExists || PlayerManager.Interact is not { } interact) return;
        interact.NearestObjectChanged -= HandleNearest;
        interact.NearestObjectChanged += HandleNearest;
        HandleNearest(interact.NearestInteractable);
    }

    private void HandleNearest(Interactable? interactable)
    {
        currentInteractable = interactable;
        Show(interactable);
        ShowActivity(InteractionHintUtility.CanUse(interactable));
    }

    private void Show(Interactable? interactable)
    {
        currentUseTitle = interactable?.UseTitle ?? "";
        if (button.Exists()) button.Button.IdleSprite = iconData.GetInteractionSprite(currentUseTitle);
        if (words.Exists())
            words.Text = currentUseTitle is "ACTION_HOLD" or "ACTION_PUSHPULL" ? LocalizationManager.Get(currentUseTitle) : "";
    }

    private void ShowActivity(bool canInteract)
    {
        canCurrentlyInteract = canInteract;
        words.OrNull()?.Enabled = canInteract;
        if (canInteract) animator.OrNull()?.StartAnimating(TouchControlAnimationType.InteractionAvailableFlash, loop: false);
        controlEnabler.OrNull()?.SetState(canInteract ? TouchControlState.Active : TouchControlState.Inactive);
    }
}
