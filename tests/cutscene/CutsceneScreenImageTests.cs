using System.Collections;
using System.Globalization;
using System.Numerics;
using engine.tests;
using userInterface;

namespace cutscene.tests;

public sealed class CutsceneScreenImageTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly CutsceneScreenImage _screen;
    private readonly UIPicture _picture;

    public CutsceneScreenImageTests()
    {
        var theme = new UITheme(_quiet.Stage);
        _hand = new Hand(_quiet);
        _screen = _quiet.Add("screen").Add(new CutsceneScreenImage(theme));
        _screen.Activate(1);
        _picture = theme.Icon("gallery");
    }

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData("picture", "", null)]              // a second to appear, then waits for a tap
    [InlineData("picture", "0.5", null)]           // tapped before it has appeared
    [InlineData("picture", "0.5 1.5", 1.5)]
    [InlineData("picture, skippable", "0.5", null)]
    [InlineData("picture, skippable", "0.5 0.8", 0.8)]
    [InlineData("picture, no tap", "", 1.0)]
    [InlineData("picture, no tap, skippable", "0.5", 0.5)]
    [InlineData("black", "0.5", 1.0)]
    [InlineData("darkness", "", 0.0)]              // takes no time
    [InlineData("words", "", null)]                // 20 letters, a second to write
    [InlineData("words", "0.5", null)]
    [InlineData("words", "0.5 0.8", 0.8)]
    [InlineData("words", "1.5", 1.5)]
    [InlineData("words at once", "0.3", 0.3)]
    [InlineData("village", "0.5", 1.0)]
    public void Cutscene_continues_when_its_picture_or_text_has_been_seen(string shown, string taps, double? goesOn)
    {
        double[] tapped =
            [.. taps.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(time => double.Parse(time, CultureInfo.InvariantCulture))];
        double start = _quiet.Stage.Now;
        Coroutine step = _screen.Run(Show(shown));
        double? end = null;
        for (int next = 0; _quiet.Stage.Now < start + 3 && end is null;)
        {
            if (next < tapped.Length && _quiet.Stage.Now >= start + tapped[next])
            {
                next++;
                _hand.Strike(next % 2 == 0 ? Key.Space : Key.Enter);
            }
            else _quiet.Step();
            if (step.IsDone) end = _quiet.Stage.Now - start;
        }

        Assert.Equal(goesOn is null, end is null);
        Assert.Equal(goesOn ?? 0, end ?? 0, tolerance: 0.1);
        Assert.Equal(shown is "black" or "darkness" or "village", _screen.IsClearScreen);
        Assert.Equal(shown != "village", _screen.IsCovered);
    }

    [Fact]
    public void New_picture_or_text_of_a_cutscene_ends_the_previous_one()
    {
        Coroutine picture = _screen.Run(_screen.SetImage(_picture, time: 1));
        _quiet.Play(seconds: 0.5f);
        Coroutine words = _screen.Run(_screen.SetNarration("Lalu kantormu tutup.", secondsPerLetter: 0));
        _quiet.Play(seconds: 0.1f);
        Assert.Equal((true, false), (picture.IsDone, words.IsDone));

        words.Stop(); // the cutscene is cancelled
        _screen.Run(_screen.ClearScreen(time: 0.5f));
        _hand.Strike(Key.Space);
        _quiet.Play(seconds: 1);
        Assert.Equal((true, false), (_screen.IsClearScreen, _screen.IsCovered));
    }

    [Fact]
    public void Cutscene_blocks_taps_on_the_village_unless_it_lets_the_player_act()
    {
        var taps = new List<string>();
        var button = new Button { Name = "below", Width = Length.Fill, Height = Length.Fill, Clicked = () => taps.Add("village") };
        _quiet.Add("village").Add(new Canvas { Children = [button] });
        _screen.Activate(0);
        _screen.SetBannerText("Ketuk lantai buat jalan. Cari Ibu!");
        _quiet.Step();

        _hand.Tap(button);
        Assert.Empty(taps);
        _screen.LetsHerPlay = true;
        _quiet.Play(seconds: 0.5f);
        _hand.Tap(button).Tap(_quiet.Stage.Canvases.Find("task")!); // also through the banner
        Assert.Equal(["village", "village"], taps);

        _screen.SetBannerText("  ");
        Assert.Null(_quiet.Stage.Canvases.Find("task"));
    }

    [Theory]
    [InlineData(1920, 1080, 0, 640, 270, 640, 360)]      // begins with the main part
    [InlineData(1920, 1080, 1, 0, 0, 1920, 1080)]
    [InlineData(2520, 1080, 1, 0, 38.57f, 1920, 822.86f)] // a wide window cuts off above and below
    [InlineData(1080, 1080, 1, 420, 0, 1080, 1080)]       // a narrow window cuts off the sides
    [InlineData(1080, 1080, 0, 640, 130, 640, 640)]
    public void Cutscene_picture_fills_every_window_without_being_stretched(
        float width, float height, float share, float x, float y, float viewWidth, float viewHeight)
    {
        Rect view = FullPicture.ViewOf(new Rect(0, 0, 1920, 1080), new Rect(640, 270, 640, 360), new Vector2(width, height), share);
        Assert.Equal(x, view.X, tolerance: 0.01f);
        Assert.Equal(y, view.Y, tolerance: 0.01f);
        Assert.Equal(viewWidth, view.Width, tolerance: 0.01f);
        Assert.Equal(viewHeight, view.Height, tolerance: 0.01f);
    }

    private IEnumerator Show(string what) => what switch
    {
        "black" => _screen.SetBlack(time: 1),
        "darkness" => _screen.Darken(),
        "village" => _screen.ClearScreen(time: 1),
        "words" => _screen.SetNarration("Lalu kantormu tutup.", secondsPerLetter: 0.05f),
        "words at once" => _screen.SetNarration("Lalu kantormu tutup.", secondsPerLetter: 0),
        _ => _screen.SetImage(_picture, time: 1, waitClick: !what.Contains("no tap"), skippable: what.Contains("skippable")),
    };
}
