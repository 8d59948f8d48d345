using System;

namespace Engine;

/// <summary>Arranges its children in a grid of equal cells, row by row from the top left.</summary>
public sealed class GridLayoutGroup : LayoutGroup
{
    [Serialized] private Vector2 cellSize = new(100f, 100f);
    [Serialized] private Vector2 spacing;
    [Serialized] private int columns;

    public Vector2 CellSize
    {
        get => cellSize;
        set
        {
            cellSize = value;
            Layout.Mark(this);
        }
    }

    public Vector2 Spacing
    {
        get => spacing;
        set
        {
            spacing = value;
            Layout.Mark(this);
        }
    }

    /// <summary>The number of cells per row. 0 uses as many as fit.</summary>
    public int Columns
    {
        get => columns;
        set
        {
            columns = value;
            Layout.Mark(this);
        }
    }

    private protected override LayoutSize MeasureItems(int axis)
    {
        if (axis == 0)
        {
            var most = columns > 0 ? Math.Min(columns, Math.Max(Items.Count, 1)) : Math.Max(Items.Count, 1);
            return new LayoutSize { Min = Length(0, columns > 0 ? most : 1), Preferred = Length(0, most) };
        }

        var perRow = PerRow;
        var height = Length(1, (Items.Count + perRow - 1) / perRow);
        return new LayoutSize { Min = height, Preferred = height };
    }

    internal override void Arrange(int axis)
    {
        var perRow = PerRow;
        var rows = (Items.Count + perRow - 1) / perRow;
        var start = StartOf(axis, Length(axis, axis == 0 ? Math.Min(perRow, Items.Count) : rows) - PaddingAlong(axis));
        for (var i = 0; i < Items.Count; i++)
            Items[i].PlaceAlong(axis, start + (axis == 0 ? i % perRow : i / perRow) * (cellSize[axis] + spacing[axis]), cellSize[axis]);
    }

    private int PerRow
    {
        get
        {
            if (columns > 0) return columns;
            var step = cellSize.x + spacing.x;
            // A small tolerance, so that rounding errors don't remove a cell from a width that fits exactly.
            return step > 0f ? Math.Max((int)((Area.Rect.width - Padding.Horizontal + spacing.x) / step + 0.001f), 1) : 1;
        }
    }

    private float Length(int axis, int cells) =>
        PaddingAlong(axis) + (cells > 0 ? cells * cellSize[axis] + (cells - 1) * spacing[axis] : 0f);
}
