/*
 * Checks the arithmetic of grids: turning a footprint, finding the cell under a world position,
 * and turning a drawn plan into text and back. Plans are written with the upper row first, but
 * cells are counted from the lower left. ParseSize reverses the rows of footprints for this
 * reason, and GridArea.FromPlan has to do the same for areas.
 */
using System.Numerics;

namespace environment.tests;

public sealed class GridTests
{
    // Three cells wide and two deep, with one free corner. The upper row comes first, as on the screen.
    [Theory]
    [InlineData(Facing.Top, "##. ###")]
    [InlineData(Facing.Right, "## ## #.")]
    [InlineData(Facing.Bottom, "### .##")]
    [InlineData(Facing.Left, ".# ## ##")]
    public void Free_corner_turns_with_the_object(Facing face, string rows)
    {
        GridSize corner = ParseSize("##. ###") with { height = 4 };

        // The turn is clockwise: the free corner goes from the upper right to the lower right,
        // lower left and upper left. The height is compared on its own, since ParseSize gives the
        // expected size a height of 1.
        GridSize turned = corner.Rotate(face);

        GridSize expected = ParseSize(rows);
        Assert.Equal(expected.bound, turned.bound);
        Assert.Equal(expected.indexer, turned.indexer);
        Assert.Equal(4, turned.height);
    }

    [Fact]
    public void Invalid_facing_is_rejected() =>
        Assert.Throws<ArgumentOutOfRangeException>("facing", () => GridSize._1x1.Rotate((Facing)4));

    [Fact]
    public void Log_line_with_a_cell_shows_only_its_column_and_row() =>
        Assert.Equal("GridPoint { x = 3, y = 4 }", $"{new GridPoint(3, 4)}");

    [Theory]
    [InlineData(10, 20, 0, 0, true)]
    [InlineData(9.9f, 20, -1, 0, false)]
    [InlineData(10.5f, 20.9f, 1, 1, true)]    // borders belong to the cell on the right
    [InlineData(11.5f, 20, 3, 0, false)]
    public void World_position_is_converted_to_a_cell(float x, float y, int column, int row, bool isInside)
    {
        // x = 9.9 lies -0.2 cells from the origin and must be rounded down to -1. Cutting off the
        // fraction would give column 0, which is inside.
        GridArea area = GridArea.FromPlan(["...", "..."], new Vector2(10, 20), 0.5f);

        GridPoint cell = area.WorldToCell(new Vector2(x, y));

        Assert.Equal(new GridPoint(column, row), cell);
        Assert.Equal(isInside, area.IsInside(cell));
    }

    [Fact]
    public void Drawn_plan_and_saved_text_give_the_same_grid()
    {
        GridArea drawn = GridArea.FromPlan(["#+ ", "_.."], new Vector2(1, 2), 0.5f);

        // The lower row "_.." comes first, then "#+ ".
        Assert.Equal("1^-1.1^0.1^0.1^1.-1^0.0^0", drawn.ToCellString());
        GridArea saved = GridArea.FromCellString(drawn.ToCellString(), drawn.size, drawn.origin, drawn.cellSize);
        Assert.Equal(drawn.Points.Select(at => drawn[at]), saved.Points.Select(at => saved[at]));
        Assert.Equal(new Vector2(1.5f, 2.5f), saved[new(1, 1)].position);
    }

    private static GridSize ParseSize(string text)
    {
        string[] rows = text.Split(' ');
        // "##. ###" becomes five taken cells followed by a free one.
        bool[] isTaken = [.. rows.Reverse().SelectMany(row => row).Select(symbol => symbol == '#')];
        return new GridSize(new(rows[0].Length, rows.Length), 1, isTaken);
    }
}
