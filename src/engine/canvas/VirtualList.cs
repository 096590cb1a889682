using System.Numerics;

namespace engine;

/// <summary>
/// A long list that only creates the rows that are visible. While the list scrolls, a row that disappears at one end is reused at
/// the other for another item. So <paramref name="show"/> must set everything that a row shows.
/// </summary>
public class VirtualList<TItem, TRow>(Func<TRow> make, Action<TRow, TItem> show) : ScrollArea where TRow : Element
{
    private readonly List<int> _shown = []; // index of the item in each row, or -1

    /// <summary>The items of the list. Call <see cref="Refresh"/> after changing the collection itself.</summary>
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

    /// <summary>Number of items side by side.</summary>
    public int Columns { get; init; } = 1;

    private float Step => RowHeight + Spacing;
    private int LineCount => (Items.Count + Columns - 1) / Columns;

    public void Refresh()
    {
        for (int i = 0; i < _shown.Count; i++) _shown[i] = -1;
        InvalidateLayout();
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
