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

    private bool isHeld;

    /// <summary>Under a finger only what it holds is red: nobody steers a selection there.</summary>
    private bool IsShown => item.Highlighted && (isHeld || InputManager.LastBindingSourceType != BindingSourceType.Touch);

    public void OnMove(MoveEvent data)
    {
        if (data.Used || data.Direction is not (MoveDirection.Up or MoveDirection.Down)) return;
        data.Used = true;
        if (FindNext(data.Direction == MoveDirection.Up ? -1 : 1) is { } next) Selection.Select(next, data);
    }

    public void OnPointerDown(PointerEvent data) => SetHeld(true);
    public void OnPointerUp(PointerEvent data) => SetHeld(false);

    protected override void OnStart()
    {
        item.OnHighlightChanged += HandleHighlight;
        InputManager.BindingSourceTypeChanged += HandleBindingSourceType;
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
        if (Transform.Parent is not { } list) return null;
        for (var i = Transform.SiblingIndex + step; i >= 0 && i < list.ChildCount; i += step)
            if (list.GetChild(i).Get<Selectable>() is { IsActiveAndEnabled: true, IsInteractable: true } row) return row.Object;
        return null;
    }

    private void HandleHighlight(MenuComponent sender, bool highlighted) => Show();
    private void HandleBindingSourceType(BindingSourceType type) => Show();

    private void SetHeld(bool held)
    {
        isHeld = held;
        Show();
    }

    private void Show() => interpolator.SetTarget(IsShown ? 1f : 0f);
}
