using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>Keeps the player's selection on an item that is there.</summary>
public sealed partial class MenuManager
{
    private readonly HashSet<SceneObject> allowedSelections = [];
    private SceneObject? lastSelection;
    private SceneObject? prePopupSelection;

    private void HandleMenuComponentHighlightChanged(MenuComponent item, bool highlighted)
    {
        foreach (var page in menus) page.HandleSelectionChanged(item, lastSelection);
    }

    private void ValidateSelection()
    {
        if (ingameMenu && !IsActive) return;
        if (Selection.Current is { } selected && allowedSelections.Contains(selected))
        {
            if (selected.ActiveInHierarchy) lastSelection = selected;
            else SelectFirst();
        }
        else if (lastSelection.Exists())
        {
            Selection.Select(lastSelection);
        }

        CheckModifiedValues();
    }

    /// <summary>The selected item has just gone.</summary>
    private void SelectFirst()
    {
        foreach (var item in menuComponents)
        {
            if (!item.Exists() || !item.Object.ActiveInHierarchy || !item.IsInteractable) continue;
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
