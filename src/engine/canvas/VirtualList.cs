using System.Numerics;

namespace engine;

/// <summary>
/// A long list that only creates the rows that are visible. While the list scrolls, a row that disappears at one end is reused at
/// the other for another item. So <paramref name="fillRow"/> must set everything that a row shows.
/// </summary>
public class VirtualList<TItem, TRow>(Func<TRow> createRow, Action<TRow, TItem> fillRow) : ScrollArea where TRow : Element
{
    // Index of the item in each row, or -1. The item with index i is always in row i % Count, so that scrolling fills few rows anew.
    private readonly List<int> _itemInRow = [];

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
            TRow row = FillRow(index);
            int column = index % Columns, line = index / Columns;
            row.Arrange(new Rect(area.X + column * (width + Spacing), area.Y + line * RowStep, width, RowHeight));
        }
    }

    private void AddRow()
    {
        Add(createRow());
        _itemInRow.Add(-1);
    }

    /// <summary>Returns the row of an item, after filling it if it has shown another one. Hides it if there is no such item.</summary>
    private TRow FillRow(int index)
    {
        int rowIndex = index % _itemInRow.Count;
        var row = (TRow)Children[rowIndex];
        row.IsVisible = index < Items.Count;
        if (row.IsVisible && _itemInRow[rowIndex] != index)
        {
            _itemInRow[rowIndex] = index;
            fillRow(row, Items[index]);
        }
        return row;
    }
}
