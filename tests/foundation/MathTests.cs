/*
 * Checks small helpers for geometry, integer operations, vectors, ids and colours against results
 * worked out by hand. Attributes accept only constants, so line segments are written as texts,
 * which `Points` turns into vectors. The integer tests go through `IntOps`, where the edge cases
 * are overflow, division by zero and enum values that don't exist. The tests need no common setup,
 * and those that use a stage create their own.
 */
using System.Numerics;

namespace tovarine.util.tests;

public sealed class MathTests
{
    // Bottom left, top left, top right, bottom right.
    private static readonly Vector2[] s_corners = [new(-4, -3), new(-4, 3), new(4, 3), new(4, -3)];

    /// <summary>Each segment is given by its two ends: <c>0,0 2,0</c> goes from (0, 0) to (2, 0).</summary>
    [Theory]
    [InlineData("0,0 2,0", "1,-1 1,1", "1,0")]
    [InlineData("0,0 2,0", "1,0 3,0", "1.5,0")]     // the centre of the overlap
    [InlineData("0,0 2,0", "3,0 1,0", "1.5,0")]
    [InlineData("0,0 2,0", "2,0 2,5", "2,0")]
    public void Line_segments_intersect_in_a_point(string first, string second, string expected)
    {
        // The segments from 0 to 2 and from 1 to 3 overlap between 1 and 2, so the centre is 1.5,
        // whichever way the second one runs. In the last row they share just an end, which counts
        // as an intersection.
        Vector2[] a = Points(first), b = Points(second);

        Assert.True(MathUtil.SegmentIntersection(a[0], a[1], b[0], b[1], out Vector2 point));
        Assert.Equal(Points(expected)[0], point);
    }

    /// <summary>
    /// The rows cover a line that would be met only beyond the end of the segment, parallel lines,
    /// a gap between 2 and 3 on the same line, and a segment without length, which is refused
    /// although its point lies on the other one.
    /// </summary>
    [Theory]
    [InlineData("0,0 2,0", "3,-1 3,1")]
    [InlineData("0,0 2,0", "0,1 2,1")]
    [InlineData("0,0 2,0", "3,0 4,0")]
    [InlineData("1,0 1,0", "0,0 2,0")]        // a point is no line
    public void Separate_line_segments_do_not_intersect(string first, string second)
    {
        Vector2[] a = Points(first), b = Points(second);

        Assert.False(MathUtil.SegmentIntersection(a[0], a[1], b[0], b[1], out _));
    }

    [Theory]
    [InlineData(10, 0, 4, 0)]
    [InlineData(0, -9, 0, -3)]
    [InlineData(8, 6, 4, 3)]     // right through a corner
    [InlineData(-8, 3, -4, 1.5f)]
    public void Point_outside_a_rectangle_is_clamped_to_its_edge(float x, float y, float expectedX, float expectedY)
    {
        // The point moves along the line to the centre until it meets the edge: (-8, 3) is halved
        // to (-4, 1.5). Clamping each coordinate by itself would give (-4, 3) instead.
        Assert.True(MathUtil.ClampToRectEdge(s_corners, center: Vector2.Zero, target: new Vector2(x, y), out Vector2 point));
        Assert.Equal(new Vector2(expectedX, expectedY), point);
    }

    [Fact]
    public void Point_inside_a_rectangle_is_not_clamped()
    {
        var target = new Vector2(3, 2);

        // False means that nothing had to be clamped, but `point` is set all the same, to the
        // target.
        Assert.False(MathUtil.ClampToRectEdge(s_corners, center: Vector2.Zero, target, out Vector2 point));
        Assert.Equal(target, point);
    }

    /// <summary>
    /// Addition wraps around, division rounds towards zero, and division by 0 gives 0.
    /// `int.MinValue / -1` needs care as well, because its result doesn't fit into an int and .NET
    /// throws for it. `Set` ignores the first number.
    /// </summary>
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
    [InlineData("=", 2)]
    [InlineData("!=", 1, 3)]
    [InlineData("<", 1)]
    [InlineData(">", 3)]
    [InlineData("<=", 1, 2)]
    [InlineData(">=", 2, 3)]
    public void Integer_comparison_with_two_works_as_its_symbol_says(string symbol, params int[] matchingNumbers)
    {
        // `Single` throws if no comparison or more than one has the symbol, so the symbols must
        // stay unique.
        IntComparison comparison = Enum.GetValues<IntComparison>().Single(value => TextFormat.Symbol(value) == symbol);

        // The number is on the left and 2 on the right: `<` matches 1, not 3.
        Assert.Equal(matchingNumbers, Array.FindAll([1, 2, 3], number => IntOps.Compare(number, comparison, 2)));
    }

    [Fact]
    public void Unknown_integer_comparison_never_holds() => Assert.False(IntOps.Compare(1, (IntComparison)9, 1));

    /// <summary>
    /// The first argument is the parameter name expected in the exception, so renaming the
    /// parameter of `Apply` can fail this test. An unknown comparison, in contrast, just gives
    /// false.
    /// </summary>
    [Fact]
    public void Unknown_integer_operation_throws() =>
        Assert.Throws<ArgumentOutOfRangeException>("operation", () => IntOps.Apply((IntOperation)9, 1, 1));

    [Fact]
    public void Vector_extensions_change_a_single_coordinate()
    {
        Vector2 vector2 = new(1, 2);
        Vector3 vector3 = new(1, 2, 3);

        Assert.Equal(new Vector2(1, 2 + 4), vector2.AddY(4));
        Assert.Equal(new Vector2(9, 2), vector2.WithX(9));
        Assert.Equal(new Vector2(1, 9), vector2.WithY(9));
        Assert.Equal(new Vector3(1, 2 + 4, 3), vector3.AddY(4));
        Assert.Equal(new Vector3(9, 2, 3), vector3.WithX(9));
        Assert.Equal(new Vector3(1, 2, 9), vector3.WithZ(9));
    }

    [Fact]
    public void AtPosition_keeps_the_size_of_a_rectangle() =>
        Assert.Equal(new Rect(1, 2, 30, 40), new Rect(7, 8, 30, 40).AtPosition(new Vector2(1, 2)));

    [Fact]
    public void Distance_ignores_the_z_coordinate()
    {
        using var testStage = new TestStage();
        SceneObject well = testStage.Add("well");
        // The sides 3 and 4 give a distance of 5. If the depth of 99 counted, it would be about
        // 99.1.
        well.Position = new Vector3(3, 4, 99);

        Assert.Equal(5, MathUtil.Distance2D(Vector2.Zero, well.Position2D));
        Assert.Equal(5, MathUtil.Distance2D(Vector2.Zero, well.Position));
        Assert.Equal(5, MathUtil.Distance2D(Vector2.Zero, well));
    }

    /// <summary>
    /// 4.5, 5 and 0.5 are exact as floats, so the first row tests the limit itself, which is still
    /// accepted.
    /// </summary>
    [Theory]
    [InlineData(4.5f, true)]
    [InlineData(4.4f, false)]
    public void Approximately_accepts_a_difference_up_to_the_tolerance(float other, bool expected) =>
        Assert.Equal(expected, MathUtil.Approximately(5, other, tolerance: 0.5f));

    [Fact]
    public void Random_offset_stays_within_its_bounds()
    {
        using var testStage = new TestStage();

        // The bounds are relative to the given point: x lies between 10 + 1 and 10 + 2, y between
        // 20 - 2 and 20 - 1.
        Vector2 point = MathUtil.RandomOffset(new Vector2(10, 20), minX: 1, maxX: 2, minY: -2, maxY: -1);

        Assert.InRange(point.X, 11, 12);
        Assert.InRange(point.Y, 18, 19);
    }

    [Fact]
    public void Swap_exchanges_two_values()
    {
        string left = "bakul", right = "kendi";

        MathUtil.Swap(ref left, ref right);

        Assert.Equal(("kendi", "bakul"), (left, right));
    }

    /// <summary>
    /// `Math.Abs` throws for `int.MinValue`. Here it comes back unchanged, so callers can still get
    /// a negative number.
    /// </summary>
    [Theory]
    [InlineData(7, 7)]
    [InlineData(-7, 7)]
    [InlineData(int.MinValue, int.MinValue)] // has no absolute value
    public void Absolute_value_of_an_id_never_throws(int id, int expected) => Assert.Equal(expected, IdUtil.Abs(id));

    [Fact]
    public void New_ids_differ() => Assert.NotEqual(IdUtil.NewId(), IdUtil.NewId());

    /// <summary>
    /// The first three numbers repeat those of `ColorUtil.Tint` and have to change with it.
    /// </summary>
    [Fact]
    public void WithAlpha_changes_only_the_opacity() =>
        Assert.Equal(new Color(0.8113208f, 0.6567563f, 0.6544144f, 0.5f), ColorUtil.Tint.WithAlpha(0.5f));

    /// <summary>
    /// A space separates points and a comma separates coordinates, so no space may follow a comma.
    /// </summary>
    private static Vector2[] Points(string text) =>
        [.. text.Split(' ').Select(point => point.Split(',')).Select(parts => new Vector2(float.Parse(parts[0]), float.Parse(parts[1])))];
}
