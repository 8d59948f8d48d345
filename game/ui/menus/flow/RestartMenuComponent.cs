using Engine;

/// <summary>Begins the level again; pale until the game remembers how it began.</summary>
public sealed class RestartMenuComponent : MenuComponent
{
    public Button? button;

    public override bool IsInteractable
    {
        get => base.IsInteractable;
        set
        {
            base.IsInteractable = value;
            if (button.Exists()) button.Interactable = value;
        }
    }

    public override void OnActivate()
    {
        base.OnActivate();
        IsInteractable = SaveManager.CanRestart;
        SetTextHighlighted(IsInteractable ? TextHighlight.Deselected : TextHighlight.Disabled);
    }
}
