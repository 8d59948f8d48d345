using System;

namespace Engine;

/// <summary>Puts its children into cells of one size, row after row from the top left.</summary>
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

    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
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
            // A hair more, so that a width made for n cells holds n cells.
            return step > 0f ? Math.Max((int)((Area.Rect.width - Padding.Horizontal + spacing.x) / step + 0.001f), 1) : 1;
        }
    }

    private float Length(int axis, int cells) =>
        PaddingAlong(axis) + (cells > 0 ? cells * cellSize[axis] + (cells - 1) * spacing[axis] : 0f);
}
