using System.Numerics;

namespace engine;

/// <summary>
/// Shows a long list with just the rows that can be seen: a row that leaves at one end comes back at the other and
/// shows another item. So a row keeps nothing of its own; <paramref name="show"/> sets all that it shows.
/// </summary>
public class ItemList<TItem, TRow>(Func<TRow> make, Action<TRow, TItem> show) : ScrollArea where TRow : Element
{
    private readonly List<int> _shown = []; // the item in each row, -1 for none

    /// <summary>Call <see cref="Refresh"/> when the items in it change.</summary>
    public IReadOnlyList<TItem> Items
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = [];

    public required float RowHeight { get; init; }
    public float Spacing { get; init; }

    /// <summary>Several items beside each other make a shelf of places.</summary>
    public int Columns { get; init; } = 1;

    private float Step => RowHeight + Spacing;
    private int LineCount => (Items.Count + Columns - 1) / Columns;

    public void Refresh()
    {
        for (int i = 0; i < _shown.Count; i++) _shown[i] = -1;
        LayOutAgain();
    }

    private protected override Vector2 MeasureAll(Vector2 room) =>
        new(float.IsFinite(room.X) ? room.X : 0, MathF.Max(0, LineCount * Step - Spacing));

    private protected override void ArrangeAll(Rect room)
    {
        int first = (int)(Offset / Step) * Columns;
        int count = Math.Min(Items.Count, ((int)MathF.Ceiling(ViewLength / Step) + 1) * Columns);
        while (_shown.Count < count) AddRow();

        float width = (room.Width - (Columns - 1) * Spacing) / Columns;
        for (int item = first; item < first + _shown.Count; item++)
        {
            var row = (TRow)Children[item % _shown.Count];
            Show(item, row);
            row.Arrange(new Rect(room.X + item % Columns * (width + Spacing), room.Y + item / Columns * Step, width, RowHeight));
        }
    }

    private void AddRow()
    {
        Add(make());
        _shown.Add(-1);
    }

    private void Show(int item, TRow row)
    {
        row.IsVisible = item < Items.Count;
        if (!row.IsVisible || _shown[item % _shown.Count] == item) return;
        _shown[item % _shown.Count] = item;
        show(row, Items[item]);
    }
}
