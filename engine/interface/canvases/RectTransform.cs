using System;

namespace Engine;

/// <summary>
/// The position and size of an interface element. Its anchors are points in the parent's rectangle, given as fractions. If the two anchors
/// differ, the rectangle stretches with its parent.
/// </summary>
public sealed class RectTransform : Transform, IFieldCallbacks
{
    [Serialized] private Vector2 anchorMin = new(0.5f, 0.5f);
    [Serialized] private Vector2 anchorMax = new(0.5f, 0.5f);
    [Serialized] private Vector2 pivot = new(0.5f, 0.5f);
    [Serialized] private Vector2 anchoredPosition;
    [Serialized] private Vector2 sizeDelta = new(100f, 100f);
    private Rect rect;
    private bool isSettled;
    private Canvas? rootCanvas;
    private int rootVersion = -1;

    // The object's components that are needed for drawing and for mouse and touch input. Stored here because searching for them each time
    // would be slow.
    internal Graphic? Graphic { get; set; }
    internal CanvasGroup? Group { get; set; }
    internal Mask? Mask { get; set; }

    /// <summary>Whether the object has a disabled canvas, which hides it and its children.</summary>
    internal bool HidesAll { get; set; }

    /// <summary>The lower left anchor, as a fraction of the parent's size.</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set
        {
            anchorMin = value;
            Settle();
        }
    }

    /// <summary>The upper right anchor, as a fraction of the parent's size.</summary>
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set
        {
            anchorMax = value;
            Settle();
        }
    }

    /// <summary>The point, as a fraction of the rectangle's size, to which its position refers and around which it rotates.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            pivot = value;
            Settle();
            // A new pivot can move the rectangle although its stored position and size stay the same, so the canvas must always be painted
            // again.
            Canvases.MarkChanged(this);
        }
    }

    /// <summary>The position of the pivot, relative to the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            anchoredPosition = value;
            Settle();
        }
    }

    /// <summary>The difference between the rectangle's size and the distance between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            sizeDelta = value;
            Settle();
        }
    }

    /// <summary>The position of the lower left corner, relative to the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - Vector2.Scale(sizeDelta, pivot);
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The position of the upper right corner, relative to the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + Vector2.Scale(sizeDelta, Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space, with the pivot as the origin.</summary>
    public Rect Rect
    {
        get
        {
            if (!isSettled) Settle();
            return rect;
        }
    }

    /// <summary>Sets the width without changing the anchors.</summary>
    public void SetWidth(float width) =>
        SizeDelta = new Vector2(width - ParentRect.width * (anchorMax.x - anchorMin.x), sizeDelta.y);

    /// <summary>Sets the height without changing the anchors.</summary>
    public void SetHeight(float height) =>
        SizeDelta = new Vector2(sizeDelta.x, height - ParentRect.height * (anchorMax.y - anchorMin.y));

    /// <summary>Sets both anchors and both corners' offsets.</summary>
    public void SetAnchors(Vector2 min, Vector2 max, Vector2 offsetMin = default, Vector2 offsetMax = default)
    {
        anchorMin = min;
        anchorMax = max;
        SetOffsets(offsetMin, offsetMax);
    }

    /// <summary>Stretches the rectangle over its whole parent, except for an optional margin.</summary>
    public void Fill(float margin = 0f) =>
        SetAnchors(Vector2.Zero, Vector2.One, new Vector2(margin, margin), new Vector2(-margin, -margin));

    void IFieldCallbacks.BeforeWriting()
    {
    }

    void IFieldCallbacks.AfterReading() => isSettled = false;

    /// <summary>Writes the corners in world space: bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var area = Rect;
        var matrix = LocalToWorld;
        corners[0] = matrix.MultiplyPoint(new Vector3(area.x, area.y, 0f));
        corners[1] = matrix.MultiplyPoint(new Vector3(area.x, area.YMax, 0f));
        corners[2] = matrix.MultiplyPoint(new Vector3(area.XMax, area.YMax, 0f));
        corners[3] = matrix.MultiplyPoint(new Vector3(area.XMax, area.y, 0f));
    }

    /// <summary>Logs an error for an interface component without a <see cref="RectTransform"/>, where it has no effect.</summary>
    internal static void Demand(Component component)
    {
        if (component.Transform is RectTransform) return;
        EngineLog.Error($"{component.GetType().Name} has no effect, because its object has no RectTransform.", component);
    }

    protected internal override void OnCreated() => Settle();

    // The parent's layout group must be updated, because it only arranges active children.
    protected internal override void OnEnabled() => Layout.Mark(this);
    protected internal override void OnDisabled() => Layout.Mark(this);
    protected internal override void OnChildrenChanged() => Canvases.MarkChanged(this);

    internal Canvas? RootCanvas
    {
        get
        {
            if (rootVersion == Canvases.HierarchyVersion) return rootCanvas;
            rootVersion = Canvases.HierarchyVersion;
            return rootCanvas = Canvases.FindRoot(this);
        }
    }

    /// <summary>
    /// Used by layout groups: detaches the length on one axis from the parent's size, so that it stays the same when the parent is resized.
    /// </summary>
    internal void KeepLength(int axis)
    {
        if (anchorMin[axis] == anchorMax[axis]) return;
        sizeDelta[axis] = Rect.Size[axis];
        anchorMin[axis] = anchorMax[axis];
    }

    /// <summary>Used by layout groups: sets the position and length on one axis, measured from the left or from the top.</summary>
    internal void PlaceAlong(int axis, float start, float length)
    {
        var anchor = axis == 0 ? 0f : 1f;
        var position = axis == 0 ? start + length * pivot.x : -start - length * (1f - pivot.y);
        if (anchorMin[axis] == anchor && anchorMax[axis] == anchor && sizeDelta[axis] == length && anchoredPosition[axis] == position)
            return;
        anchorMin[axis] = anchorMax[axis] = anchor;
        sizeDelta[axis] = length;
        anchoredPosition[axis] = position;
        Settle();
    }

    private protected override void OnPlaced()
    {
        var position = LocalPosition;
        anchoredPosition = new Vector2(position.x, position.y) - AnchorPoint;
    }

    private protected override void OnParentAssigned()
    {
        Canvases.HierarchyChanged();
        Settle();
    }

    /// <summary>Sets the size of an outermost canvas.</summary>
    internal void SetRoot(Vector2 size)
    {
        anchorMin = anchorMax = new Vector2(0.5f, 0.5f);
        sizeDelta = size;
        Settle();
    }

    private Rect ParentRect => (Parent as RectTransform)?.Rect ?? default;

    /// <summary>The point in the parent's rectangle to which the anchored position refers.</summary>
    private Vector2 AnchorPoint
    {
        get
        {
            var parent = ParentRect;
            return new Vector2(
                parent.x + parent.width * (anchorMin.x + (anchorMax.x - anchorMin.x) * pivot.x),
                parent.y + parent.height * (anchorMin.y + (anchorMax.y - anchorMin.y) * pivot.y));
        }
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        sizeDelta = max - min;
        anchoredPosition = min + Vector2.Scale(sizeDelta, pivot);
        Settle();
    }

    /// <summary>Recalculates the position and size. If they have changed, also updates the children.</summary>
    private void Settle()
    {
        isSettled = true;
        var parent = ParentRect;
        var width = parent.width * (anchorMax.x - anchorMin.x) + sizeDelta.x;
        var height = parent.height * (anchorMax.y - anchorMin.y) + sizeDelta.y;
        var place = AnchorPoint + anchoredPosition;
        var position = LocalPosition;
        if (position.x != place.x || position.y != place.y) PlaceAt(new Vector3(place.x, place.y, position.z));

        var old = rect;
        rect = new Rect(-pivot.x * width, -pivot.y * height, width, height);
        if (rect == old) return;
        for (var i = 0; i < ChildCount; i++) (GetChild(i) as RectTransform)?.Settle();
        if (old.width == width && old.height == height) return;
        // A layout group that has just set this size doesn't need to be notified.
        if (Parent?.Get<LayoutGroup>() is { IsArranging: false } group) Layout.Mark(group);
        var components = Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i].life.Running) Guard.Call(components[i], static c => c.OnSizeChanged());
    }
}
