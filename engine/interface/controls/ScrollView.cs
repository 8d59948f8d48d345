using System;

namespace Engine;

/// <summary>Shows a part of a larger rectangle, which the player can scroll or drag. Add a <see cref="Mask"/> to the same object to hide
/// the rest.</summary>
public class ScrollView : Component, IDragListener, IScrollListener
{
    /// <summary>Scroll distance per notch of the mouse wheel, in units of the canvas.</summary>
    private const float WheelStep = 60f;

    [Serialized] private RectTransform? content;
    [Serialized] private bool horizontal = true;
    [Serialized] private bool vertical = true;
    private Vector2 grabbedContent;
    private Vector2 grabbedPoint;

    /// <summary>The rectangle that is scrolled. Must be a child of the view.</summary>
    public RectTransform? Content
    {
        get => content.OrNull();
        set => content = value;
    }

    public bool Horizontal
    {
        get => horizontal;
        set => horizontal = value;
    }

    public bool Vertical
    {
        get => vertical;
        set => vertical = value;
    }

    /// <summary>The horizontal scroll position. 0 shows the content's left end, 1 its right end.</summary>
    public float HorizontalPosition
    {
        get => GetPosition(0);
        set => SetPosition(0, value);
    }

    /// <summary>The vertical scroll position. 0 shows the content's lower end, 1 its upper end.</summary>
    public float VerticalPosition
    {
        get => GetPosition(1);
        set => SetPosition(1, value);
    }

    private RectTransform View => (RectTransform)Transform;

    public virtual void OnDragBegin(PointerEvent data)
    {
        if (Content is not { } moved || !Canvases.TryGetLocalPoint(View, data.PressPosition, out grabbedPoint)) return;
        grabbedContent = moved.AnchoredPosition;
    }

    public virtual void OnDrag(PointerEvent data)
    {
        if (Content is not { } moved || !Canvases.TryGetLocalPoint(View, data.Position, out var point)) return;
        var target = grabbedContent + point - grabbedPoint;
        var now = moved.AnchoredPosition;
        Shift(0, horizontal ? target.x - now.x : 0f);
        Shift(1, vertical ? target.y - now.y : 0f);
    }

    public virtual void OnDragEnd(PointerEvent data)
    {
    }

    public virtual void OnScroll(PointerEvent data)
    {
        // The mouse wheel scrolls vertically, or horizontally if the view can't scroll vertically.
        if (vertical) Shift(1, -data.Scroll * WheelStep);
        else if (horizontal) Shift(0, data.Scroll * WheelStep);
    }

    protected internal override void OnAfterFrame()
    {
        if (horizontal) KeepInView(0);
        if (vertical) KeepInView(1);
    }

    /// <summary>
    /// Moves the content back into the view. Content that has become shorter could otherwise leave a gap or be out of sight.
    /// </summary>
    private void KeepInView(int axis)
    {
        if (Content is null) return;
        float hidden = Hidden(axis), first = View.Rect.Position[axis], start = Start(axis);
        var inside = Math.Clamp(start, first - MathF.Max(hidden, 0f), first - MathF.Min(hidden, 0f));
        if (MathF.Abs(inside - start) > 0.01f) MoveTo(axis, inside);
    }

    /// <summary>Scrolls the content by a distance, but not beyond its ends.</summary>
    private void Shift(int axis, float distance)
    {
        var hidden = Hidden(axis);
        if (hidden > 0f && distance != 0f) SetPosition(axis, GetPosition(axis) - distance / hidden);
    }

    /// <summary>Returns how much longer the content is than the view.</summary>
    private float Hidden(int axis) =>
        Content is { } scrolled ? scrolled.Rect.Size[axis] * scrolled.LocalScale[axis] - View.Rect.Size[axis] : 0f;

    private float Start(int axis) => Content!.LocalPosition[axis] + Content.Rect.Position[axis] * Content.LocalScale[axis];

    private float GetPosition(int axis)
    {
        var hidden = Hidden(axis);
        return hidden > 0f ? (View.Rect.Position[axis] - Start(axis)) / hidden : 0f;
    }

    private void SetPosition(int axis, float position)
    {
        var hidden = Hidden(axis);
        if (hidden > 0f) MoveTo(axis, View.Rect.Position[axis] - Math.Clamp(position, 0f, 1f) * hidden);
    }

    private void MoveTo(int axis, float start)
    {
        var place = Content!.AnchoredPosition;
        place[axis] += start - Start(axis);
        Content.AnchoredPosition = place;
    }
}
