using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>A screen of menu pages: the main menu, or the one over a paused level.</summary>
public sealed class MenuManager : Component
{
    private readonly SafeAction<bool> onActivation = new();

    public event Action<bool> OnActivation
    {
        add => onActivation.Subscribe(value);
        remove => onActivation.Unsubscribe(value);
    }

    public bool IsActive => false;

    /// <summary>Whether going back leads out of the game.</summary>
    public bool IsRootMenu => false;

    public void SetActive(bool active, bool silent = false)
    {
    }

    /// <summary>Opens the menu over the level with the next frame.</summary>
    public void ActivateMenu()
    {
    }

    /// <summary>Asks the player; the callback hears whether he agrees.</summary>
    public void DoPopup(PopupMenuComponent.PopupOptions options, Action<bool> callback)
    {
    }
}
