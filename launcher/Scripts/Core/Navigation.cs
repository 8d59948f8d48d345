using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// Manages navigation between the launcher's entries in their three rows. The highlighted entry can be a card or a button; the selected one
/// is always the last highlighted card. Has no effect while the screen is closed.
/// </summary>
public static partial class Navigation
{
    private const int Rows = 3;

    private static readonly List<List<SceneObject>> _uiRows = [];

    // Ordered, so that the first of two equally suitable entries is chosen.
    private static readonly OrderedDictionary<SceneObject, int> sceneObjectToRow = [];
    private static SceneObject? _selection;
    private static SceneObject? _highlight;
    private static SceneObject? _lastHighlight;
    private static SnapScrollRect? _scrollRect;
    private static LauncherView? view;
    private static bool _isActive;

    static Navigation() => CleanStart.Register(Reset);

    public static event Action<SceneObject>? SelectionChanged;
    public static event Action<SceneObject>? HighlightChanged;
    public static event Action<SceneObject>? WasClicked;
    public static event Action<bool>? ActivationChanged;

    public static bool IsActive
    {
        get => _isActive;
        set
        {
            if (_isActive == value) return;
            _isActive = value;
            ActivationChanged.CallEach(value);
        }
    }

    /// <summary>The selected card. The setter ignores objects that aren't cards.</summary>
    public static SceneObject? Selection
    {
        get => _selection;
        set
        {
            if (value?.Get<SelectableItem>() is null) return;
            _selection = value;
            Highlight = value;
            SelectionChanged.CallEach(value);
        }
    }

    /// <summary>The highlighted entry, which can be a card or a button.</summary>
    public static SceneObject? Highlight
    {
        get => _highlight;
        set
        {
            if (value?.Get<HighlightableItem>() is null) return;
            _lastHighlight = _highlight;
            _highlight = value;
            HighlightChanged.CallEach(value);
        }
    }

    public static void Reset()
    {
        _uiRows.Clear();
        sceneObjectToRow.Clear();
        (_selection, _highlight, _lastHighlight, _scrollRect, view) = (null, null, null, null, null);
        _isActive = false;
        (SelectionChanged, HighlightChanged, WasClicked, ActivationChanged) = (null, null, null, null);
    }

    /// <summary>Registers all entries of a screen, including hidden ones.</summary>
    public static void Initialize(LauncherView launcherView, SceneObject? firstSelection = null)
    {
        view = launcherView;
        var entries = new List<HighlightableItem>();
        launcherView.GetAllInChildren(entries, includeInactive: true);
        _scrollRect = launcherView.GetInChildren<SnapScrollRect>();
        foreach (var entry in entries) sceneObjectToRow.Add(entry.Object, entry.Row);
        for (var row = 0; row < Rows; row++)
            _uiRows.Add([.. entries.Where(entry => entry.Row == row).Select(static entry => entry.Object)
                .OrderBy(static entry => entry.Transform.SiblingIndex)]);
        Selection = firstSelection;
    }

    public static void SetActive(bool active) => IsActive = active;

    public static bool TryHighlight(SceneObject item)
    {
        if (!IsActive) return false;
        Highlight = item;
        return true;
    }

    public static bool TrySelect(SceneObject item)
    {
        if (!IsActive) return false;
        Selection = item;
        UpdateScrollRectVisibility(item);
        return true;
    }

    public static void TryClick(SceneObject? item)
    {
        if (IsActive && item is not null) WasClicked.CallEach(item);
    }

    public static void Navigate(InputNavigation inputNavigation) => Navigate(_highlight, inputNavigation);

    /// <summary>Navigates from the selected card instead of the highlighted entry.</summary>
    public static void NavigateNews(InputNavigation inputNavigation) => Navigate(_selection, inputNavigation);

    public static void Navigate(SceneObject? from, InputNavigation inputNavigation)
    {
        if (!IsActive) return;
        var target = inputNavigation switch
        {
            InputNavigation.Left => FindHorizontal(from, -1),
            InputNavigation.Right => FindHorizontal(from, 1),
            InputNavigation.Up => FindByDirection(from, Vector3.Up),
            InputNavigation.Down => FindByDirection(from, -Vector3.Up),
            _ => null,
        };
        if (inputNavigation == InputNavigation.Select) TryClick(from);
        else if (inputNavigation == InputNavigation.Back) Back();
        if (target is null) return;
        Selection = target;
        Highlight = target;
        UpdateScrollRectVisibility(target);
    }

    /// <summary>Minimizes the game on phones and tablets; closes the launcher on other devices.</summary>
    public static void Back()
    {
        if (DeviceInfo.IsHandheld) Application.Minimize();
        else view.OrNull()?.Exit();
    }
}
