using Engine;

/// <summary>Restarts the level. Disabled while the state from the beginning of the level isn't available.</summary>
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
