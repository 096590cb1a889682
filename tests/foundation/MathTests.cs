using System.Numerics;

namespace tovarine.util.tests;

public sealed class MathTests
{
    [Theory]
    [InlineData("0,0 2,0", "1,-1 1,1", "1,0")]
    [InlineData("0,0 2,0", "1,0 3,0", "1.5,0")]     // the middle of what they share
    [InlineData("0,0 2,0", "3,0 1,0", "1.5,0")]
    [InlineData("0,0 2,0", "2,0 2,5", "2,0")]
    [InlineData("0,0 2,0", "3,-1 3,1", null)]
    [InlineData("0,0 2,0", "0,1 2,1", null)]
    [InlineData("0,0 2,0", "3,0 4,0", null)]
    [InlineData("1,0 1,0", "0,0 2,0", null)]        // a point is no line
    public void Lines_meet_in_a_point_or_not_at_all(string a, string b, string? expected)
    {
        Vector2[] ends = [.. Points(a), .. Points(b)];
        bool meet = MathUtil.SegmentIntersection(ends[0], ends[1], ends[2], ends[3], out Vector2 point);

        Assert.Equal(expected is not null, meet);
        Assert.Equal(Points(expected ?? "0,0")[0], point);
    }

    [Theory]
    [InlineData("10,0", "4,0", true)]
    [InlineData("0,-9", "0,-3", true)]
    [InlineData("8,6", "4,3", true)]     // right through a corner
    [InlineData("-8,3", "-4,1.5", true)]
    [InlineData("3,2", "3,2", false)]
    public void An_arrow_stands_where_the_way_leaves_the_screen(string target, string place, bool isOutside)
    {
        bool isClamped = MathUtil.ClampToRectEdge(Points("-4,-3 -4,3 4,3 4,-3"), Vector2.Zero, Points(target)[0], out Vector2 point);

        Assert.Equal((isOutside, Points(place)[0]), (isClamped, point));
    }

    [Theory]
    [InlineData(IntOperation.Add, int.MaxValue, 1, int.MinValue)]
    [InlineData(IntOperation.Sub, 2, 5, -3)]
    [InlineData(IntOperation.Mul, 2, 5, 10)]
    [InlineData(IntOperation.Div, 7, -2, -3)]
    [InlineData(IntOperation.Div, 7, 0, 0)]
    [InlineData(IntOperation.Div, int.MinValue, -1, int.MinValue)]
    [InlineData(IntOperation.Set, 7, 2, 2)]
    public void A_modifier_never_fails_on_a_number(IntOperation operation, int a, int b, int expected) =>
        Assert.Equal(expected, IntOps.Apply(operation, a, b));

    [Theory]
    [InlineData("=", "010")]
    [InlineData("!=", "101")]
    [InlineData("<", "100")]
    [InlineData(">", "001")]
    [InlineData("<=", "110")]
    [InlineData(">=", "011")]
    [InlineData("", "000")]    // a comparison that does not exist never holds
    public void A_rule_compares_as_its_sign_says(string sign, string holdsForOneTwoThree)
    {
        IntComparison comparison =
            Enumerable.Range(0, 7).Select(number => (IntComparison)number).Single(one => TextFormat.Symbol(one) == sign);

        Assert.Equal(holdsForOneTwoThree, string.Concat(Enumerable.Range(1, 3).Select(a => IntOps.Compare(a, comparison, 2) ? 1 : 0)));
    }

    [Fact]
    public void An_unknown_operation_is_named() =>
        Assert.Throws<ArgumentOutOfRangeException>("operation", () => IntOps.Apply((IntOperation)9, 1, 1));

    private static Vector2[] Points(string text) =>
        [.. text.Split(' ').Select(point => point.Split(',')).Select(parts => new Vector2(float.Parse(parts[0]), float.Parse(parts[1])))];
}
