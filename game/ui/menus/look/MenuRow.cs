using System;
using Engine;

/// <summary>
/// A row of a page. The selected one turns red, steps out and shows the little sword; up and down lead to the next row that can
/// be used, and stop at the ends.
/// </summary>
public sealed class MenuRow : Interpolatee, IMoveListener, IPointerDownListener, IPointerUpListener
{
    private const float Step = 16f;

    public MenuComponent item = null!;

    /// <summary>1 while the row is selected.</summary>
    public TInterpolator interpolator = null!;

    /// <summary>What steps out.</summary>
    public RectTransform card = null!;

    public Image selectedCard = null!;
    public Image? pointer;

    /// <summary>What lies below the last row, the most wanted first: keys have no other way to the foot of the screen.</summary>
    public NavigationMenuComponent[] below = [];

    private bool isHeld;

    /// <summary>Under a finger only what it holds is red: nobody steers a selection there.</summary>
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
        // Two rows may share a line; then the one in the same half is meant.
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
            // Whoever has used it goes on where he came from.
            sign.setSelection = Object;
            return sign.Object;
        }

        return null;
    }

    private static bool IsShared(Transform? line) => line?.Get<HorizontalLayoutGroup>() is not null && line.Get<Selectable>() is null;
    private static bool IsUsable(Selectable row) => row is { IsActiveAndEnabled: true, IsInteractable: true };

    /// <summary>A row that rests would step out to where it did in the old language.</summary>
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
