using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>Makes sure that the selected menu item is available.</summary>
public sealed partial class MenuManager
{
    /// <summary>
    /// All selectable items and their pages. The page is null for items at the bottom of the screen and for answers to a question.
    /// </summary>
    private readonly Dictionary<SceneObject, (MenuComponent Item, MenuContainer? Page)> places = [];

    private SceneObject? lastSelection;
    private SceneObject? prePopupSelection;

    private void HandleMenuComponentHighlightChanged(MenuComponent item, bool highlighted)
    {
        foreach (var page in menus) page.HandleSelectionChanged(item, lastSelection);
    }

    private void ValidateSelection()
    {
        if (ingameMenu && !IsActive) return;
        if (Selection.Current is { } selected && places.TryGetValue(selected, out var place))
        {
            if (IsOffered(selected)) lastSelection = selected;
            else SelectFirst();
            // The selected item was hidden for a moment and has lost its highlight, so it is notified again that it is selected.
            if (ReferenceEquals(lastSelection, selected) && !place.Item.Highlighted && place.Item.IsInteractable) place.Item.OnSelect(null);
        }
        else if (lastSelection.Exists() && IsOffered(lastSelection))
        {
            Selection.Select(lastSelection);
        }

        CheckModifiedValues();
    }

    /// <summary>
    /// Returns whether an item can be selected. Items on a closing page can't, because the opening page selects its own item.
    /// </summary>
    private bool IsOffered(SceneObject item) => item.ActiveInHierarchy && places[item].Page is null or { IsOpen: true };

    /// <summary>Selects the first available item, because the selected one has disappeared.</summary>
    private void SelectFirst()
    {
        foreach (var item in menuComponents)
        {
            if (!item.Exists() || !IsOffered(item.Object) || !item.IsInteractable) continue;
            lastSelection = item.Object;
            Selection.Select(lastSelection);
            return;
        }
    }

    /// <summary>Selects the current item again, because items that have just appeared weren't notified of it.</summary>
    private static IEnumerator SelectAgain()
    {
        if (Selection.Current is not { } selected) yield break;
        Selection.Clear();
        yield return Wait.FrameEnd;
        if (selected.Exists()) Selection.Select(selected);
    }
}
