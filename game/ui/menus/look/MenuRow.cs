using System;
using Engine;

/// <summary>
/// A row of a menu page. The selected row turns red, moves sideways and shows a small sword. Up and down lead to the next usable row and
/// stop at the ends of the list.
/// </summary>
public sealed class MenuRow : Interpolatee, IMoveListener, IPointerDownListener, IPointerUpListener
{
    private const float Step = 16f;

    public MenuComponent item = null!;

    /// <summary>Makes the row look selected when it moves to 1.</summary>
    public TInterpolator interpolator = null!;

    /// <summary>The part of the row that moves sideways.</summary>
    public RectTransform card = null!;

    public Image selectedCard = null!;
    public Image? pointer;

    /// <summary>
    /// Buttons below the last row, in order of preference. The keys select one of them after the last row, and couldn't reach the bottom of
    /// the screen otherwise.
    /// </summary>
    public NavigationMenuComponent[] below = [];

    private bool isHeld;

    /// <summary>
    /// Whether the row looks selected. On a touch screen, only while the player holds it, because there is no selection to move.
    /// </summary>
    private bool IsShown => item.Highlighted && (isHeld || InputManager.LastBindingSourceType != BindingSourceType.Touch);

    public void OnMove(MoveEvent data)
    {
        if (data.Used || data.Direction is not (MoveDirection.Up or MoveDirection.Down)) return;
        data.Used = true;
        var next = FindNext(data.Direction == MoveDirection.Up ? -1 : 1);
        if (next is null && data.Direction == MoveDirection.Down) next = FindBelow();
        if (next is not null) Selection.Select(next, data);
    }

    public void OnPointerDown(PointerEvent data) => SetHeld(true);
    public void OnPointerUp(PointerEvent data) => SetHeld(false);

    protected override void OnStart()
    {
        item.OnHighlightChanged += HandleHighlight;
        InputManager.BindingSourceTypeChanged += HandleBindingSourceType;
        LocalizationManager.OnLanguageChanged += ChangeSides;
        Show();
    }

    protected override void OnDisabled()
    {
        isHeld = false;
        interpolator.SetT(0f);
    }

    protected override void Apply(float value)
    {
        if (!card.Exists()) return;
        var side = LocalizationManager.IsRightToLeftText ? -1f : 1f;
        card.OffsetMin = new Vector2(Step * side * value, card.OffsetMin.y);
        card.OffsetMax = new Vector2(Step * side * value, card.OffsetMax.y);
        selectedCard.Color = Color.White.WithAlpha(value);
        if (pointer is not null) pointer.Color = selectedCard.Color;
    }

    private SceneObject? FindNext(int step)
    {
        // A line can contain two rows next to each other. From there, the up and down keys lead to the row on the same side of the next
        // line.
        var line = IsShared(Transform.Parent) ? Transform.Parent! : Transform;
        if (line.Parent is not { } list) return null;
        for (var i = line.SiblingIndex + step; i >= 0 && i < list.ChildCount; i += step)
            if (FindIn(list.GetChild(i)) is { } row) return row;
        return null;
    }

    private SceneObject? FindIn(Transform line)
    {
        if (line.Get<Selectable>() is { } single) return IsUsable(single) ? single.Object : null;
        if (!IsShared(line)) return null;
        SceneObject? found = null;
        for (var i = 0; i < line.ChildCount; i++)
            if (line.GetChild(i).Get<Selectable>() is { } half && IsUsable(half) && (found is null || i == Transform.SiblingIndex))
                found = half.Object;
        return found;
    }

    private SceneObject? FindBelow()
    {
        foreach (var sign in below)
        {
            if (!sign.Exists() || !sign.IsActiveAndEnabled || !sign.IsInteractable) continue;
            // If the item below disappears after it has been used, this row is selected again.
            sign.setSelection = Object;
            return sign.Object;
        }

        return null;
    }

    private static bool IsShared(Transform? line) => line?.Get<HorizontalLayoutGroup>() is not null && line.Get<Selectable>() is null;
    private static bool IsUsable(Selectable row) => row is { IsActiveAndEnabled: true, IsInteractable: true };

    /// <summary>Updates the position of the row, because the reading direction of the new language may be different.</summary>
    private void ChangeSides() => Apply(T);

    private void HandleHighlight(MenuComponent sender, bool highlighted) => Show();
    private void HandleBindingSourceType(BindingSourceType type) => Show();

    private void SetHeld(bool held)
    {
        isHeld = held;
        Show();
    }

    private void Show() => interpolator.SetTarget(IsShown ? 1f : 0f);
}
