/*
 * Checks how the footprint of a thing turns on the grid, how points of the world map to cells, and
 * how a drawn area is saved and read back. Plans are drawn with the upper row first but stored
 * from the lower row up, which Draw and the expected cell string both depend on.
 */
using System.Numerics;

namespace environment.tests;

public sealed class GridTests
{
    // Three wide and two deep, with a free corner. Rows are drawn as she sees them, the upper one first.
    [Theory]
    [InlineData(Facing.Top, "##. ###")]
    [InlineData(Facing.Right, "## ## #.")]
    [InlineData(Facing.Bottom, "### .##")]
    [InlineData(Facing.Left, ".# ## ##")]
    public void A_thing_takes_its_free_corner_along_when_it_is_turned(Facing face, string rows)
    {
        // The turns go clockwise: the free corner is at the upper right, then lower right, lower
        // left and upper left. Width and depth swap for Right and Left, while the height of 4
        // stays.
        GridSize corner = Draw("##. ###") with { height = 4 };

        GridSize turned = corner.Rotate(face);

        GridSize expected = Draw(rows);
        Assert.Equal(expected.bound, turned.bound);
        Assert.Equal(expected.indexer, turned.indexer);
        Assert.Equal(4, turned.height);
    }

    [Fact]
    public void A_thing_faces_one_of_four_ways() =>
        Assert.Throws<ArgumentOutOfRangeException>("face", () => GridSize._1x1.Rotate((Facing)4));

    [Theory]
    [InlineData(10, 20, 0, 0, true)]
    [InlineData(9.9f, 20, -1, 0, false)]
    [InlineData(10.5f, 20.9f, 1, 1, true)]    // a border belongs to the cell on its right
    [InlineData(11.5f, 20, 3, 0, false)]
    public void A_point_of_the_world_lies_in_a_cell(float x, float y, int column, int row, bool isInside)
    {
        // Three columns and two rows of 0.5 units. For x = 9.9 the column is -0.2 rounded down to
        // -1; rounding towards zero would wrongly put the point inside.
        GridArea area = GridArea.FromPlan(["...", "..."], new Vector2(10, 20), 0.5f);

        GridPoint cell = area.WorldToCell(new Vector2(x, y));

        Assert.Equal((new GridPoint(column, row), isInside), (cell, area.IsInside(cell)));
    }

    [Fact]
    public void A_drawn_place_is_the_same_as_a_saved_one()
    {
        GridArea drawn = GridArea.FromPlan(["#+ ", "_.."], new Vector2(1, 2), 0.5f);

        Assert.Equal("1^-1.1^0.1^0.1^1.-1^0.0^0", drawn.ToCellString());
        // The string holds just the cells, so size, origin and cell size have to be handed over
        // separately.
        GridArea saved = GridArea.FromCellString(drawn.ToCellString(), drawn.size, drawn.origin, drawn.cellSize);
        Assert.Equal(drawn.Points.Select(at => drawn[at]), saved.Points.Select(at => saved[at]));
        Assert.Equal(new Vector2(1.5f, 2.5f), saved[new(1, 1)].position);
    }

    private static GridSize Draw(string text)
    {
        string[] rows = text.Split(' ');
        // Reversed, so that the lower row comes first: "##. ###" gives five taken cells and then
        // the free one. Rows must be equally long, as the width is that of the first.
        bool[] isTaken = [.. rows.Reverse().SelectMany(row => row).Select(letter => letter == '#')];
        return new GridSize(new(rows[0].Length, rows.Length), 1, isTaken);
    }
}
