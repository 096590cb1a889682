/*
 * Checks that style calls chain on one element and that its captured look can be applied to
 * another.
 */
namespace tovarine.util.tests;

public sealed class StyleTests
{
    [Fact]
    public void A_look_is_put_together_in_a_chain_and_carried_to_another()
    {
        var dressed = new Image { X = 5, Tint = Color.Black };

        Image same = dressed.Fill().Padding(4).Padding(top: 9, right: 0).Offsets(top: 7).PickingMode(false).Show(false);
        StyleSnapshot look = new Image().Apply(dressed.Capture()).Capture();

        Assert.Same(dressed, same);
        Assert.Equal((5, 7, false), (dressed.X, dressed.Y, dressed.IsTouchable));
        // Padding(4) sets four edges; the second call names only top and right, so 4 stays for the
        // others.
        Assert.Equal(new Edges(4, 9, 0, 4), look.Padding);
        Assert.Equal((true, false, Color.Black), (look.Width.IsFill, look.IsVisible, look.Tint));
    }
}
