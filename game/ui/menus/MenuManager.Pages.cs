using System;
using System.Collections.Generic;
using Engine;
using ActivationDirection = MenuContainer.ActivationDirection;
using Navigation = NavigationMenuComponent.Navigation;

/// <summary>Navigation between the pages of the menu.</summary>
public sealed partial class MenuManager
{
    private readonly Stack<MenuContainer> history = [];

    public bool IsOnFirstPage => history.Count == 0;

    /// <summary>Whether going back from the current page leaves the game.</summary>
    public bool IsRootMenu => !ingameMenu && IsOnFirstPage;

    public bool MayActivateBackNavigation => (ingameMenu && TimeManager.IsPaused) || history.Count > 0;

    /// <summary>Returns to the previous page, or from the first page of the pause menu to the game.</summary>
    public void Back()
    {
        if (AskAboutChanges(Back)) return;
        if (history.TryPop(out var page)) page.Activate(ActivationDirection.Backwards);
        else if (ingameMenu) ResumeGame();
        onNavigationEvent.Invoke(Navigation.Back, MayActivateBackNavigation);
        RevertToSavedStates();
    }

    private void ActivateInitialMenu()
    {
        history.Clear();
        if (!initialMenu.Exists()) return;
        // Clears the selection of the last pause. If it was "Load", a player who pauses again and presses the confirm button to continue
        // playing would load a save instead.
        if (ingameMenu) initialMenu.deactivationSelected = null;
        initialMenu.Activate();
        onNavigationEvent.Invoke(Navigation.Any, false);
        if (ingameMenu) onNavigationEvent.Invoke(Navigation.Back, true);
        StartRoutine(SelectAgain());
    }

    /// <summary>Called when a page is about to open. Closes the other pages and remembers the previous one.</summary>
    private void OnMenuActivate(MenuContainer activated, ActivationDirection direction)
    {
        foreach (var page in menus)
        {
            if (ReferenceEquals(page, activated) || !page.IsOpen) continue;
            var top = history.SafePeek();
            if (direction == ActivationDirection.Forwards && !ReferenceEquals(top, page))
            {
                if (AskAboutChanges(() => OnMenuActivate(activated, direction))) return;
                if (top is null || !top.CanCoexistWith(page)) history.Push(page);
            }

            page.HandleOtherMenuActivation(activated);
        }

        onNavigationEvent.Invoke(Navigation.Back, MayActivateBackNavigation);
    }

    private void HandleNavigationRequest(Navigation type)
    {
        switch (type)
        {
            case Navigation.Back: Back(); break;
            case Navigation.Revert: RevertToDefaults(); break;
            case Navigation.Apply: Apply(); break;
            case Navigation.Close: ResumeGame(); break;
        }
    }

    /// <summary>
    /// If there are unsaved changes, asks the player about them before the given step. Returns true if the step has been postponed.
    /// </summary>
    private bool AskAboutChanges(Action step)
    {
        if (!componentsDirty || popup is null) return false;
        DoPopup(dirtyPopupText, accepted =>
        {
            if (accepted) Apply();
            else RevertToSavedStates();
            CheckModifiedValues();
            // Cleared even if the changes couldn't be saved, so that the player isn't asked again and again.
            componentsDirty = false;
            step();
        });
        return true;
    }
}
