using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Base class of components that position and size their children. Inside another group, it also reports the size that its children need.
/// </summary>
public abstract class LayoutGroup : Component, ILayoutElement
{
    [Serialized] private Edges padding;
    [Serialized] private Alignment childAlignment;
    private LayoutSize horizontal;
    private LayoutSize vertical;
    private LayoutSize toldHorizontal;
    private LayoutSize toldVertical;

    public Edges Padding
    {
        get => padding;
        set
        {
            padding = value;
            Layout.Mark(this);
        }
    }

    /// <summary>The alignment of the children if they don't fill the group.</summary>
    public Alignment ChildAlignment
    {
        get => childAlignment;
        set
        {
            childAlignment = value;
            Layout.Mark(this);
        }
    }

    public float MinWidth => horizontal.Min;
    public float PreferredWidth => horizontal.Preferred;
    public float FlexibleWidth => horizontal.Flexible;
    public float MinHeight => vertical.Min;
    public float PreferredHeight => vertical.Preferred;
    public float FlexibleHeight => vertical.Flexible;
    public int LayoutPriority => 0;

    /// <summary>The group's depth in the hierarchy, updated when the group is marked.</summary>
    internal int Depth { get; set; }

    /// <summary>Whether the group is waiting to be updated.</summary>
    internal bool IsMarked { get; set; }

    /// <summary>Whether the group is currently sizing its children. Their size changes are then ignored.</summary>
    internal bool IsArranging { get; set; }

    internal RectTransform Area => (RectTransform)Transform;

    private protected List<RectTransform> Items { get; } = [];

    protected internal override void OnEnabled()
    {
        RectTransform.Demand(this);
        Layout.Mark(this);
        Layout.Mark(Transform);
    }

    protected internal override void OnDisabled() => Layout.Mark(Transform);
    protected internal override void OnChildrenChanged() => Layout.Mark(this);
    protected internal override void OnSizeChanged() => Layout.Mark(this);

    /// <summary>
    /// Calculates the size that the group needs on an axis. Returns true if it has changed, so that the parent group must be updated, too.
    /// </summary>
    internal bool Measure(int axis)
    {
        Items.Clear();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var child = Transform.GetChild(i);
            if (child is not RectTransform item || !child.Object.ActiveSelf || child.IsDestroyed
                || child.Get<LayoutElement>() is { Enabled: true, IgnoreLayout: true })
                continue;
            item.KeepLength(axis);
            Items.Add(item);
        }

        (axis == 0 ? ref horizontal : ref vertical) = MeasureItems(axis);
        // The size of the whole object is compared instead of the group's own size, because a LayoutElement on the object can override the
        // latter.
        var answer = Layout.SizeOf(Area, axis);
        ref var told = ref axis == 0 ? ref toldHorizontal : ref toldVertical;
        if (told.Same(answer)) return false;
        told = answer;
        return true;
    }

    /// <summary>Sets the positions and lengths of the children on an axis.</summary>
    internal abstract void Arrange(int axis);

    private protected abstract LayoutSize MeasureItems(int axis);

    private protected float PaddingAlong(int axis) => axis == 0 ? padding.Horizontal : padding.Vertical;

    /// <summary>Returns where content of a size starts on an axis, from the left or from the top.</summary>
    private protected float StartOf(int axis, float content)
    {
        var free = Area.Rect.Size[axis] - PaddingAlong(axis) - content;
        var share = axis == 0 ? (int)childAlignment % 3 : (int)childAlignment / 3;
        return (axis == 0 ? padding.left : padding.top) + MathF.Max(free, 0f) * share * 0.5f;
    }
}
