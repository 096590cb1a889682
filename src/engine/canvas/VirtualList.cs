using System.Numerics;

namespace engine;

/// <summary>
/// A long list that only creates the cells that are visible. Each cell shows one item. While the list scrolls, a cell that
/// disappears at one end is reused at the other for another item. So <paramref name="fillCell"/> must set everything that a cell shows.
/// </summary>
public class VirtualList<TItem, TCell>(Func<TCell> createCell, Action<TCell, TItem> fillCell) : ScrollArea where TCell : Element
{
    // Index of the item in each cell, or -1. The item with index i is always in cell i % Count, so that scrolling fills few cells anew.
    private readonly List<int> _itemInCell = [];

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

    /// <summary>Number of cells in a row.</summary>
    public int Columns { get; init; } = 1;

    private float RowStep => RowHeight + Spacing;
    private int RowCount => (Items.Count + Columns - 1) / Columns;

    public void Refresh()
    {
        for (int i = 0; i < _itemInCell.Count; i++) _itemInCell[i] = -1;
        InvalidateLayout();
    }

    private protected override Vector2 MeasureFullContent(Vector2 availableSize) =>
        new(float.IsFinite(availableSize.X) ? availableSize.X : 0, MathF.Max(0, RowCount * RowStep - Spacing));

    private protected override void ArrangeFullContent(Rect area)
    {
        int first = (int)(Offset / RowStep) * Columns;
        int count = Math.Min(Items.Count, ((int)MathF.Ceiling(ViewLength / RowStep) + 1) * Columns);
        while (_itemInCell.Count < count) AddCell();

        float width = (area.Width - (Columns - 1) * Spacing) / Columns;
        for (int index = first; index < first + _itemInCell.Count; index++)
        {
            TCell cell = FillCell(index);
            int column = index % Columns, row = index / Columns;
            cell.Arrange(new Rect(area.X + column * (width + Spacing), area.Y + row * RowStep, width, RowHeight));
        }
    }

    private void AddCell()
    {
        Add(createCell());
        _itemInCell.Add(-1);
    }

    /// <summary>Returns the cell of an item, after filling it if it has shown another one. Hides it if there is no such item.</summary>
    private TCell FillCell(int index)
    {
        int cellIndex = index % _itemInCell.Count;
        var cell = (TCell)Children[cellIndex];
        cell.IsVisible = index < Items.Count;
        if (cell.IsVisible && _itemInCell[cellIndex] != index)
        {
            _itemInCell[cellIndex] = index;
            fillCell(cell, Items[index]);
        }
        return cell;
    }
}
