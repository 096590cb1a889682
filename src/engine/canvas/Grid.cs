/*
 * Both layout passes derive one common cell size from the visible children, then fill the cells
 * row by row from the left.
 */
using System.Numerics;

namespace engine;

/// <summary>Arranges its children in rows of equal cells, each as large as the largest child.</summary>
public class Grid : Element
{
    public required int Columns { get; set => SetField(ref field, value); }
    public float Spacing { get; set => SetField(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 availableSize)
    {
        int visibleCount = 0;
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i].IsVisible) visibleCount++;
        }
        // With zero rows, the spacing term below would make the height negative.
        if (visibleCount == 0) return Vector2.Zero;

        // Rounds up: 7 visible children in 3 columns give (7 + 2) / 3 = 3 rows.
        int rows = (visibleCount + Columns - 1) / Columns;
        return MeasureCell(availableSize) * new Vector2(Columns, rows) + new Vector2(Columns - 1, rows - 1) * Spacing;
    }

    protected override void ArrangeContent(Rect area)
    {
        Vector2 cell = MeasureCell(area.Size);
        Vector2 corner = area.Corner + (area.Size - MeasureContent(area.Size)) * Align.Point;
        // Counts visible children only, so a hidden one leaves no gap.
        int index = 0;
        for (int i = 0; i < Children.Count; i++)
        {
            if (!Children[i].IsVisible) continue;
            var gridPosition = new Vector2(index % Columns, index / Columns);
            Children[i].ArrangeWithin(new Rect(corner + gridPosition * (cell + new Vector2(Spacing)), cell));
            index++;
        }
    }

    private Vector2 MeasureCell(Vector2 availableSize)
    {
        // Width 320 with 3 columns and spacing 10 offers each child (320 - 20) / 3 = 100. The
        // height isn't divided among the rows.
        availableSize.X = (availableSize.X - (Columns - 1) * Spacing) / Columns;
        Vector2 cell = default;
        for (int i = 0; i < Children.Count; i++) cell = Vector2.Max(cell, Children[i].MeasureWithMargin(availableSize));
        return cell;
    }
}
