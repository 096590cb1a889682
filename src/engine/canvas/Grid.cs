using System.Numerics;

namespace engine;

/// <summary>Arranges its children in rows of equal cells, each as large as the largest child.</summary>
public class Grid : Element
{
    public required int Columns { get; set => SetField(ref field, value); }
    public float Spacing { get; set => SetField(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 room)
    {
        int shown = 0;
        for (int i = 0; i < Children.Count; i++) shown += Children[i].IsVisible ? 1 : 0;
        if (shown == 0) return Vector2.Zero;

        int rows = (shown + Columns - 1) / Columns;
        return Cell(room) * new Vector2(Columns, rows) + new Vector2(Columns - 1, rows - 1) * Spacing;
    }

    protected override void ArrangeContent(Rect room)
    {
        Vector2 cell = Cell(room.Size), corner = room.Corner + (room.Size - MeasureContent(room.Size)) * Align.Point;
        int shown = 0;
        for (int i = 0; i < Children.Count; i++)
        {
            if (!Children[i].IsVisible) continue;
            var place = new Vector2(shown % Columns, shown / Columns);
            Children[i].FitInto(new Rect(corner + place * (cell + new Vector2(Spacing)), cell));
            shown++;
        }
    }

    private Vector2 Cell(Vector2 room)
    {
        room.X = (room.X - (Columns - 1) * Spacing) / Columns;
        Vector2 cell = default;
        for (int i = 0; i < Children.Count; i++) cell = Vector2.Max(cell, Children[i].Claim(room));
        return cell;
    }
}
