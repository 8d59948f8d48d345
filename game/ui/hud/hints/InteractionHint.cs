using Engine;

/// <summary>Shows the name of the nearest object while the hero can interact with it.</summary>
public sealed class InteractionHint : Component
{
    public TextElement interactionTitle = null!;

    /// <summary>Tween that shows the name at 1 and hides it at 0.</summary>
    public TInterpolator interpolator = null!;

    private bool canCurrentlyInteract;
    private string currentInteractTitle = nameof(LocalizationID.EMPTY);

    private static Interactable? Nearest => PlayerManager.PlayerManagerAndPlayerExists ? PlayerManager.Interact?.NearestInteractable : null;

    protected override void OnStart() => LocalizationManager.OnLanguageChanged += Translate;

    protected override void OnFrame()
    {
        if (!PlayerManager.PlayerManagerAndPlayerExists) return;
        var nearest = Nearest;
        var canInteract = nearest is { CanInteract: true };
        if (nearest is not null && nearest.Title != currentInteractTitle) Show(nearest);
        if (canInteract != canCurrentlyInteract) interpolator.SetTarget(canInteract ? 1f : 0f);
        canCurrentlyInteract = canInteract;
        currentInteractTitle = nearest?.Title ?? nameof(LocalizationID.EMPTY);
    }

    private void Translate()
    {
        if (Nearest is { } nearest) Show(nearest);
    }

    private void Show(Interactable interactable) => interactionTitle.Text = LocalizationManager.Get(interactable.Title);
}
