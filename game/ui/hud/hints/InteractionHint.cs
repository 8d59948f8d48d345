using Engine;

/// <summary>The name of the thing in reach, while something can be done with it.</summary>
public sealed class InteractionHint : Component
{
    public TextElement interactionTitle = null!;

    /// <summary>1 shows the name.</summary>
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
