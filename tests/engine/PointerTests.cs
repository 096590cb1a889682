namespace engine.tests;

public sealed class PointerTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly List<string> _told = [];

    public PointerTests() => _hand = new Hand(_quiet);

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void The_topmost_button_is_clicked_and_what_lies_under_it_is_not()
    {
        Button below = Named("below"), above = Named("above"), pop = Named("pop-up");
        Show(0, below, above);
        Canvas popUp = Show(1, pop);
        _hand.Tap(below);
        popUp.IsEnabled = false;
        _hand.Tap(below);
        above.IsTouchable = false;
        _hand.Tap(below);

        Assert.Equal(["pop-up", "above", "below"], _told);
    }

    private Button Named(string name) => new() { Name = name, Width = 200, Height = 100, Clicked = () => _told.Add(name) };

    private Canvas Show(int order, params Element[] children)
    {
        Canvas canvas = _quiet.Add("screen").Add(new Canvas { Order = order, Children = children });
        _quiet.Step();
        return canvas;
    }
}
