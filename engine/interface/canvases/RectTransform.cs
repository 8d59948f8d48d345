using System;

namespace Engine;

/// <summary>
/// A rectangle of the interface. It hangs from anchors, which are points of its parent's rectangle given as fractions;
/// where the anchors lie apart, it stretches with the parent.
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

    // What drawing and pointing look for on every object, kept here so that nobody has to search.
    internal Graphic? Graphic { get; set; }
    internal CanvasGroup? Group { get; set; }
    internal Mask? Mask { get; set; }

    /// <summary>True for a canvas that is switched off: nothing below it is shown.</summary>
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

    /// <summary>The point of the rectangle, as a fraction of its size, that it is placed by and turns about.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            pivot = value;
            Settle();
            // Neither place nor size may be another, and yet the rectangle lies elsewhere.
            Canvases.MarkChanged(this);
        }
    }

    /// <summary>Where the pivot lies, seen from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            anchoredPosition = value;
            Settle();
        }
    }

    /// <summary>How much larger the rectangle is than the distance between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            sizeDelta = value;
            Settle();
        }
    }

    /// <summary>The lower left corner, seen from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - Vector2.Scale(sizeDelta, pivot);
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner, seen from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + Vector2.Scale(sizeDelta, Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space: the pivot is the origin.</summary>
    public Rect Rect
    {
        get
        {
            if (!isSettled) Settle();
            return rect;
        }
    }

    /// <summary>Gives the rectangle a width without touching its anchors.</summary>
    public void SetWidth(float width) =>
        SizeDelta = new Vector2(width - ParentRect.width * (anchorMax.x - anchorMin.x), sizeDelta.y);

    /// <summary>Gives the rectangle a height without touching its anchors.</summary>
    public void SetHeight(float height) =>
        SizeDelta = new Vector2(sizeDelta.x, height - ParentRect.height * (anchorMax.y - anchorMin.y));

    /// <summary>Sets both anchors and both corner offsets in one go.</summary>
    public void SetAnchors(Vector2 min, Vector2 max, Vector2 offsetMin = default, Vector2 offsetMax = default)
    {
        anchorMin = min;
        anchorMax = max;
        SetOffsets(offsetMin, offsetMax);
    }

    /// <summary>Lies over the whole parent, or stays a margin inside it.</summary>
    public void Fill(float margin = 0f) =>
        SetAnchors(Vector2.Zero, Vector2.One, new Vector2(margin, margin), new Vector2(-margin, -margin));

    void IFieldCallbacks.BeforeWriting()
    {
    }

    void IFieldCallbacks.AfterReading() => isSettled = false;

    /// <summary>The corners in the world: bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var area = Rect;
        var matrix = LocalToWorld;
        corners[0] = matrix.MultiplyPoint(new Vector3(area.x, area.y, 0f));
        corners[1] = matrix.MultiplyPoint(new Vector3(area.x, area.YMax, 0f));
        corners[2] = matrix.MultiplyPoint(new Vector3(area.XMax, area.YMax, 0f));
        corners[3] = matrix.MultiplyPoint(new Vector3(area.XMax, area.y, 0f));
    }

    /// <summary>Says once that a component of the interface lies on an object without a rectangle, where it does nothing.</summary>
    internal static void Demand(Component component)
    {
        if (component.Transform is RectTransform) return;
        EngineLog.Error($"Its {component.GetType().Name} does nothing: the object needs a rectangle for its transform.", component);
    }

    protected internal override void OnCreated() => Settle();

    // A group lays out its active children only, in their order.
    protected internal override void OnEnabled() => Layout.Mark(this);
    protected internal override void OnDisabled() => Layout.Mark(this);
    protected internal override void OnChildrenChanged() => Canvases.MarkChanged(this);

    /// <summary>The outermost canvas around the rectangle.</summary>
    internal Canvas? RootCanvas
    {
        get
        {
            if (rootVersion == Canvases.HierarchyVersion) return rootCanvas;
            rootVersion = Canvases.HierarchyVersion;
            return rootCanvas = Canvases.FindRoot(this);
        }
    }

    /// <summary>Used by layout groups: the length stays what it is while the parent gets another one.</summary>
    internal void KeepLength(int axis)
    {
        if (anchorMin[axis] == anchorMax[axis]) return;
        sizeDelta[axis] = Rect.Size[axis];
        anchorMin[axis] = anchorMax[axis];
    }

    /// <summary>Used by layout groups: gives one axis its place and length, counted from the left or from the top.</summary>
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

    /// <summary>Gives the outermost rectangle of a canvas its size.</summary>
    internal void SetRoot(Vector2 size)
    {
        anchorMin = anchorMax = new Vector2(0.5f, 0.5f);
        sizeDelta = size;
        Settle();
    }

    private Rect ParentRect => (Parent as RectTransform)?.Rect ?? default;

    /// <summary>The point of the parent's rectangle from which the anchored position counts.</summary>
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

    /// <summary>Works out size and place, and lets those below follow when the rectangle has changed.</summary>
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
        // To the group that has just given it this size, the size is no news.
        if (Parent?.Get<LayoutGroup>() is { IsArranging: false } group) Layout.Mark(group);
        var components = Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i].life.Running) Guard.Call(components[i], static c => c.OnSizeChanged());
    }
}
