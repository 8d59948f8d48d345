using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Gives its children their places and sizes. Answers for all of them when it lies in a group itself.</summary>
public abstract class LayoutGroup : Component, ILayoutElement
{
    [Serialized] private Edges padding;
    [Serialized] private Alignment childAlignment;
    private LayoutSize horizontal;
    private LayoutSize vertical;
    private LayoutSize toldHorizontal;
    private LayoutSize toldVertical;

    /// <summary>The free strip along each side.</summary>
    public Edges Padding
    {
        get => padding;
        set
        {
            padding = value;
            Layout.Mark(this);
        }
    }

    /// <summary>Where the children lie when they leave room.</summary>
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

    /// <summary>How deep the group lies; set when it is marked.</summary>
    internal int Depth { get; set; }

    /// <summary>True while it waits to be laid out.</summary>
    internal bool IsMarked { get; set; }

    /// <summary>True while it sizes its children, whose changes are then no news to it.</summary>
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

    /// <summary>Works out what the group needs for an axis; true when its object then answers
    /// something new to the group around it.</summary>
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
        // An authored size on the same object may hide what has changed inside.
        var answer = Layout.SizeOf(Area, axis);
        ref var told = ref axis == 0 ? ref toldHorizontal : ref toldVertical;
        if (told.Same(answer)) return false;
        told = answer;
        return true;
    }

    /// <summary>Gives the children their places and lengths on an axis.</summary>
    internal abstract void Arrange(int axis);

    private protected abstract LayoutSize MeasureItems(int axis);

    private protected float PaddingAlong(int axis) => axis == 0 ? padding.Horizontal : padding.Vertical;

    /// <summary>Where content of a size begins on an axis, from the left or from the top.</summary>
    private protected float StartOf(int axis, float content)
    {
        var free = Area.Rect.Size[axis] - PaddingAlong(axis) - content;
        var share = axis == 0 ? (int)childAlignment % 3 : (int)childAlignment / 3;
        return (axis == 0 ? padding.left : padding.top) + MathF.Max(free, 0f) * share * 0.5f;
    }
}
