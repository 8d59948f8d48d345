using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>Keeps the player's selection on an item that is there.</summary>
public sealed partial class MenuManager
{
    /// <summary>What may be selected, and on which page it stands; the foot and the answers stand on none.</summary>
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
            // It was gone for a moment, and has not heard that it is still selected.
            if (ReferenceEquals(lastSelection, selected) && !place.Item.Highlighted && place.Item.IsInteractable) place.Item.OnSelect(null);
        }
        else if (lastSelection.Exists() && IsOffered(lastSelection))
        {
            Selection.Select(lastSelection);
        }

        CheckModifiedValues();
    }

    /// <summary>What still folds away is offered no more; the page that comes selects for itself.</summary>
    private bool IsOffered(SceneObject item) => item.ActiveInHierarchy && places[item].Page is null or { IsOpen: true };

    /// <summary>The selected item has just gone.</summary>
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

    /// <summary>Items that have just appeared did not hear that they are selected.</summary>
    private static IEnumerator SelectAgain()
    {
        if (Selection.Current is not { } selected) yield break;
        Selection.Clear();
        yield return Wait.FrameEnd;
        if (selected.Exists()) Selection.Select(selected);
    }
}
