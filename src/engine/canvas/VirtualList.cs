using System.Numerics;

namespace engine;

/// <summary>
/// A long list that only creates the rows that are visible. While the list scrolls, a row that disappears at one end is reused at
/// the other for another item. So <paramref name="fillRow"/> must set everything that a row shows.
/// </summary>
public class VirtualList<TItem, TRow>(Func<TRow> createRow, Action<TRow, TItem> fillRow) : ScrollArea where TRow : Element
{
    private readonly List<int> _itemInRow = []; // index of the item in each row, or -1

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

    private float RowStep => RowHeight + Spacing;
    private int LineCount => (Items.Count + Columns - 1) / Columns;

    public void Refresh()
    {
        for (int i = 0; i < _itemInRow.Count; i++) _itemInRow[i] = -1;
        InvalidateLayout();
    }

    private protected override Vector2 MeasureFullContent(Vector2 availableSize) =>
        new(float.IsFinite(availableSize.X) ? availableSize.X : 0, MathF.Max(0, LineCount * RowStep - Spacing));

    private protected override void ArrangeFullContent(Rect area)
    {
        int first = (int)(Offset / RowStep) * Columns;
        int count = Math.Min(Items.Count, ((int)MathF.Ceiling(ViewLength / RowStep) + 1) * Columns);
        while (_itemInRow.Count < count) AddRow();

        float width = (area.Width - (Columns - 1) * Spacing) / Columns;
        for (int index = first; index < first + _itemInRow.Count; index++)
        {
            var row = (TRow)Children[index % _itemInRow.Count];
            FillRow(index, row);
            row.Arrange(new Rect(area.X + index % Columns * (width + Spacing), area.Y + index / Columns * RowStep, width, RowHeight));
        }
    }

    private void AddRow()
    {
        Add(createRow());
        _itemInRow.Add(-1);
    }

    private void FillRow(int index, TRow row)
    {
        row.IsVisible = index < Items.Count;
        if (!row.IsVisible || _itemInRow[index % _itemInRow.Count] == index) return;
        _itemInRow[index % _itemInRow.Count] = index;
        fillRow(row, Items[index]);
    }
}
