using System.Numerics;
using engine.tests;

namespace tovarine.util.tests;

public sealed class MathTests
{
    [Theory]
    [InlineData("0,0 2,0", "1,-1 1,1", "1,0")]
    [InlineData("0,0 2,0", "1,0 3,0", "1.5,0")]     // the center of the overlap
    [InlineData("0,0 2,0", "3,0 1,0", "1.5,0")]
    [InlineData("0,0 2,0", "2,0 2,5", "2,0")]
    [InlineData("0,0 2,0", "3,-1 3,1", null)]
    [InlineData("0,0 2,0", "0,1 2,1", null)]
    [InlineData("0,0 2,0", "3,0 4,0", null)]
    [InlineData("1,0 1,0", "0,0 2,0", null)]        // a point is no line
    public void Line_segments_intersect_in_a_point_or_not_at_all(string a, string b, string? expected)
    {
        Vector2[] ends = [.. Points(a), .. Points(b)];
        bool intersects = MathUtil.SegmentIntersection(ends[0], ends[1], ends[2], ends[3], out Vector2 point);

        Assert.Equal(expected is not null, intersects);
        Assert.Equal(Points(expected ?? "0,0")[0], point);
    }

    [Theory]
    [InlineData("10,0", "4,0", true)]
    [InlineData("0,-9", "0,-3", true)]
    [InlineData("8,6", "4,3", true)]     // right through a corner
    [InlineData("-8,3", "-4,1.5", true)]
    [InlineData("3,2", "3,2", false)]
    public void Point_outside_a_rectangle_is_clamped_to_its_edge(string target, string expected, bool isOutside)
    {
        bool isClamped = MathUtil.ClampToRectEdge(Points("-4,-3 -4,3 4,3 4,-3"), Vector2.Zero, Points(target)[0], out Vector2 point);

        Assert.Equal((isOutside, Points(expected)[0]), (isClamped, point));
    }

    [Theory]
    [InlineData(IntOperation.Add, int.MaxValue, 1, int.MinValue)]
    [InlineData(IntOperation.Sub, 2, 5, -3)]
    [InlineData(IntOperation.Mul, 2, 5, 10)]
    [InlineData(IntOperation.Div, 7, -2, -3)]
    [InlineData(IntOperation.Div, 7, 0, 0)]
    [InlineData(IntOperation.Div, int.MinValue, -1, int.MinValue)]
    [InlineData(IntOperation.Set, 7, 2, 2)]
    public void Integer_operation_never_throws_for_any_numbers(IntOperation operation, int a, int b, int expected) =>
        Assert.Equal(expected, IntOps.Apply(operation, a, b));

    [Theory]
    [InlineData("=", "010")]
    [InlineData("!=", "101")]
    [InlineData("<", "100")]
    [InlineData(">", "001")]
    [InlineData("<=", "110")]
    [InlineData(">=", "011")]
    [InlineData("", "000")]    // an unknown comparison never holds
    public void Integer_comparison_works_as_its_symbol_says(string symbol, string holdsForOneTwoThree)
    {
        IntComparison comparison =
            Enumerable.Range(0, 7).Select(number => (IntComparison)number).Single(value => TextFormat.Symbol(value) == symbol);

        Assert.Equal(holdsForOneTwoThree, string.Concat(Enumerable.Range(1, 3).Select(a => IntOps.Compare(a, comparison, 2) ? 1 : 0)));
    }

    [Fact]
    public void Unknown_integer_operation_throws() =>
        Assert.Throws<ArgumentOutOfRangeException>("operation", () => IntOps.Apply((IntOperation)9, 1, 1));

    [Fact]
    public void Vector_extensions_change_a_single_coordinate()
    {
        Vector2 vector2 = new(1, 2);
        Vector3 vector3 = new(1, 2, 3);

        Assert.Equal([new(1, 6), new(9, 2), new(1, 9)], [vector2.AddY(4), vector2.WithX(9), vector2.WithY(9)]);
        Assert.Equal([new(1, 6, 3), new(9, 2, 3), new(1, 2, 9)], [vector3.AddY(4), vector3.WithX(9), vector3.WithZ(9)]);
        Assert.Equal(new Rect(1, 2, 30, 40), new Rect(7, 8, 30, 40).AtPosition(vector2));
    }

    [Fact]
    public void Distance_ignores_the_z_coordinate()
    {
        using var testStage = new TestStage();
        SceneObject well = testStage.Add("well");
        well.Position = new Vector3(3, 4, 99);
        Vector2 origin = Vector2.Zero;

        Assert.Equal([5f, 5f, 5f],
            [MathUtil.Distance2D(origin, well.Position2D), MathUtil.Distance2D(origin, well.Position), MathUtil.Distance2D(origin, well)]);
        Assert.Equal((true, false), (MathUtil.Approximately(5, 4.5f, 0.5f), MathUtil.Approximately(5, 4.4f, 0.5f)));
        Vector2 near = MathUtil.RandomOffset(new Vector2(10, 20), 1, 2, -2, -1);
        Assert.True(near.X is >= 11 and <= 12 && near.Y is >= 18 and <= 19, $"{near}");
    }

    [Fact]
    public void Helpers_swap_values_make_ids_and_change_opacity()
    {
        (string left, string right) = ("bakul", "kendi");
        MathUtil.Swap(ref left, ref right);

        Assert.Equal(("kendi", "bakul"), (left, right));
        Assert.Equal([7, 7, int.MinValue], [IdUtil.Abs(7), IdUtil.Abs(-7), IdUtil.Abs(int.MinValue)]);
        Assert.NotEqual(IdUtil.NewId(), IdUtil.NewId());
        Assert.Equal(new Color(0.8113208f, 0.6567563f, 0.6544144f, 0.5f), ColorUtil.Tint.WithAlpha(0.5f));
    }

    private static Vector2[] Points(string text) =>
        [.. text.Split(' ').Select(point => point.Split(',')).Select(parts => new Vector2(float.Parse(parts[0]), float.Parse(parts[1])))];
}
