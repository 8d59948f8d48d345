using System;

namespace Engine;

/// <summary>
/// Arranges its children one after another. Each child gets its minimum size first. Then all grow evenly towards their preferred size, and
/// the remaining space is distributed by their flexible shares.
/// </summary>
public abstract class LinearLayoutGroup : LayoutGroup
{
    [Serialized] private float spacing;
    [Serialized] private bool stretch = true;
    [Serialized] private bool reversed;

    public float Spacing
    {
        get => spacing;
        set
        {
            spacing = value;
            Layout.Mark(this);
        }
    }

    /// <summary>Whether the children fill the width of a vertical group, or the height of a horizontal one.</summary>
    public bool Stretch
    {
        get => stretch;
        set
        {
            stretch = value;
            Layout.Mark(this);
        }
    }

    /// <summary>Whether the last child comes first, as in a row that is read from right to left.</summary>
    public bool IsReversed
    {
        get => reversed;
        set
        {
            reversed = value;
            Layout.Mark(this);
        }
    }

    private protected abstract int MainAxis { get; }

    private protected override LayoutSize MeasureItems(int axis)
    {
        var total = default(LayoutSize);
        foreach (var item in Items)
        {
            var size = Layout.SizeOf(item, axis);
            if (axis == MainAxis)
            {
                total.Min += size.Min;
                total.Preferred += size.Preferred;
                total.Flexible += size.Flexible;
            }
            else if (!stretch || !size.IsOwnSize)
            {
                total.Min = MathF.Max(total.Min, size.Min);
                total.Preferred = MathF.Max(total.Preferred, size.Preferred);
                total.Flexible = MathF.Max(total.Flexible, size.Flexible);
            }
        }

        var around = PaddingAlong(axis) + (axis == MainAxis ? spacing * Math.Max(Items.Count - 1, 0) : 0f);
        total.Min += around;
        total.Preferred += around;
        return total;
    }

    internal override void Arrange(int axis)
    {
        if (axis == MainAxis) ArrangeAlong(axis);
        else ArrangeAcross(axis);
    }

    private void ArrangeAlong(int axis)
    {
        // Uses the total sizes from the measuring phase. If a callback changes a child's size while the children are being arranged, the
        // layout is updated once more afterwards.
        var total = axis == 0 ? new LayoutSize { Min = MinWidth, Preferred = PreferredWidth, Flexible = FlexibleWidth }
            : new LayoutSize { Min = MinHeight, Preferred = PreferredHeight, Flexible = FlexibleHeight };
        var available = Area.Rect.Size[axis];
        var growth = total.Preferred > total.Min ? Math.Clamp((available - total.Min) / (total.Preferred - total.Min), 0f, 1f) : 1f;
        var share = total.Flexible > 0f ? MathF.Max(available - total.Preferred, 0f) / total.Flexible : 0f;
        var at = StartOf(axis, share > 0f ? available : total.Preferred - PaddingAlong(axis));
        for (var i = 0; i < Items.Count; i++)
        {
            var item = Items[reversed ? Items.Count - 1 - i : i];
            var size = Layout.SizeOf(item, axis);
            var length = size.Min + (size.Preferred - size.Min) * growth + size.Flexible * share;
            item.PlaceAlong(axis, at, length);
            at += length + spacing;
        }
    }

    private void ArrangeAcross(int axis)
    {
        var available = Area.Rect.Size[axis] - PaddingAlong(axis);
        foreach (var item in Items)
        {
            var size = Layout.SizeOf(item, axis);
            var length = stretch && size.IsOwnSize ? available
                : stretch || size.Flexible > 0f ? MathF.Max(available, size.Min)
                : Math.Clamp(available, size.Min, size.Preferred);
            item.PlaceAlong(axis, StartOf(axis, length), length);
        }
    }
}
