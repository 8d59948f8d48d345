using System;
using System.Collections.Generic;
using Engine;
using ActivationDirection = MenuContainer.ActivationDirection;
using Navigation = NavigationMenuComponent.Navigation;

/// <summary>The way through the pages, and back.</summary>
public sealed partial class MenuManager
{
    private readonly Stack<MenuContainer> history = [];

    public bool IsOnFirstPage => history.Count == 0;

    /// <summary>Whether going back leads out of the game.</summary>
    public bool IsRootMenu => !ingameMenu && IsOnFirstPage;

    public bool MayActivateBackNavigation => (ingameMenu && TimeManager.IsPaused) || history.Count > 0;

    /// <summary>One page back; from the first one over a level into play.</summary>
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
        // Whoever pauses again and presses on shall play on, and not load what he loaded the last time.
        if (ingameMenu) initialMenu.deactivationSelected = null;
        initialMenu.Activate();
        onNavigationEvent.Invoke(Navigation.Any, false);
        if (ingameMenu) onNavigationEvent.Invoke(Navigation.Back, true);
        StartRoutine(SelectAgain());
    }

    /// <summary>A page is about to open: the others make room, and the one that the player leaves is remembered.</summary>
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

    /// <summary>With changes that have not been kept the player is asked first; then the step is
    /// taken again. True while it waits.</summary>
    private bool AskAboutChanges(Action step)
    {
        if (!componentsDirty || popup is null) return false;
        DoPopup(dirtyPopupText, accepted =>
        {
            if (accepted) Apply();
            else RevertToSavedStates();
            CheckModifiedValues();
            // A disk that refuses them must not ask for ever.
            componentsDirty = false;
            step();
        });
        return true;
    }
}
