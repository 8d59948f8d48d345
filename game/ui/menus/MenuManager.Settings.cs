using System;
using Navigation = NavigationMenuComponent.Navigation;

/// <summary>Handles changed settings, and shows questions to the player.</summary>
public sealed partial class MenuManager
{
    private bool componentsDirty;
    private bool componentsDifferFromDefaults;

    /// <summary>Saves all changed settings on the open pages.</summary>
    public void Apply()
    {
        foreach (var item in configurables)
            if (IsOpen(item) && item.Dirty) item.ApplyConfig();
    }

    public void RevertToDefaults()
    {
        foreach (var item in configurables)
            if (IsOpen(item) && item.DiffersFromDefaults) item.RevertToDefaults();
    }

    public void RevertToSavedStates()
    {
        foreach (var item in configurables)
            if (IsOpen(item) && item.Dirty) item.RevertToNonDirty();
    }

    /// <summary>Asks the player a question. The callback receives the answer. Ignored while another question is open.</summary>
    public void DoPopup(PopupMenuComponent.PopupOptions options, Action<bool> callback)
    {
        // The menu is about to close, and a question that stays open would block it when it opens again.
        if (SceneManager.IsUnderWay) return;
        prePopupSelection = lastSelection;
        if (popup?.DoPopup(options, accepted =>
        {
            HandlePopupFinished(accepted);
            callback(accepted);
        }) == true) SetAllInteractable(false);
    }

    private static bool IsOpen(ConfigMenuComponent item) => item.IsActiveAndEnabled && item.IsInteractable;

    private void HandlePopupFinished(bool accepted)
    {
        SetAllInteractable(true);
        if (!accepted && prePopupSelection is not null) Engine.Selection.Select(prePopupSelection);
    }

    private void CheckModifiedValues()
    {
        var (dirty, differs) = (false, false);
        foreach (var item in configurables)
        {
            if (!IsOpen(item)) continue;
            dirty |= item.Dirty;
            differs |= item.DiffersFromDefaults;
        }

        if (dirty != componentsDirty) onNavigationEvent.Invoke(Navigation.Apply, dirty);
        if (differs != componentsDifferFromDefaults) onNavigationEvent.Invoke(Navigation.Revert, differs);
        (componentsDirty, componentsDifferFromDefaults) = (dirty, differs);
    }
}
