using System.Collections;
using System.Globalization;
using System.Numerics;
using engine.tests;
using userInterface;

namespace cutscene.tests;

public sealed class CutsceneScreenImageTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly CutsceneScreenImage _screen;
    private readonly UIPicture _picture;

    public CutsceneScreenImageTests()
    {
        var theme = new UITheme(_testStage.Stage);
        _input = new InputSimulator(_testStage);
        _screen = _testStage.Add("screen").Add(new CutsceneScreenImage(theme));
        _screen.Activate(1);
        _picture = theme.Icon("gallery");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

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
    [InlineData("text", "", null)]                 // 20 letters, a second to write
    [InlineData("text", "0.5", null)]
    [InlineData("text", "0.5 0.8", 0.8)]
    [InlineData("text", "1.5", 1.5)]
    [InlineData("text at once", "0.3", 0.3)]
    [InlineData("village", "0.5", 1.0)]
    public void Cutscene_continues_when_its_picture_or_text_has_been_seen(string stepName, string taps, double? expectedEnd)
    {
        double[] tapTimes =
            [.. taps.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(time => double.Parse(time, CultureInfo.InvariantCulture))];
        double start = _testStage.Stage.Now;
        Coroutine step = _screen.Run(Show(stepName));
        double? end = null;
        for (int tapIndex = 0; _testStage.Stage.Now < start + 3 && end is null;)
        {
            if (tapIndex < tapTimes.Length && _testStage.Stage.Now >= start + tapTimes[tapIndex])
            {
                tapIndex++;
                _input.PressKeys(tapIndex % 2 == 0 ? Key.Space : Key.Enter);
            }
            else _testStage.Step();
            if (step.IsDone) end = _testStage.Stage.Now - start;
        }

        Assert.Equal(expectedEnd is null, end is null);
        Assert.Equal(expectedEnd ?? 0, end ?? 0, tolerance: 0.1);
        Assert.Equal(stepName is "black" or "darkness" or "village", _screen.IsClearScreen);
        Assert.Equal(stepName != "village", _screen.IsCovered);
    }

    [Fact]
    public void New_picture_or_text_of_a_cutscene_ends_the_previous_one()
    {
        Coroutine picture = _screen.Run(_screen.SetImage(_picture, time: 1));
        _testStage.Play(seconds: 0.5f);
        Coroutine narration = _screen.Run(_screen.SetNarration("Lalu kantormu tutup.", secondsPerCharacter: 0));
        _testStage.Play(seconds: 0.1f);
        Assert.Equal((true, false), (picture.IsDone, narration.IsDone));

        narration.Stop(); // the cutscene is cancelled
        _screen.Run(_screen.ClearScreen(time: 0.5f));
        _input.PressKeys(Key.Space);
        _testStage.Play(seconds: 1);
        Assert.Equal((true, false), (_screen.IsClearScreen, _screen.IsCovered));
    }

    [Fact]
    public void Cutscene_blocks_taps_on_the_village_unless_it_lets_the_player_act()
    {
        var taps = new List<string>();
        var button = new Button { Name = "below", Width = Length.Fill, Height = Length.Fill, Clicked = () => taps.Add("village") };
        _testStage.Add("village").Add(new Canvas { Children = [button] });
        _screen.Activate(0);
        _screen.SetBannerText("Ketuk lantai buat jalan. Cari Ibu!");
        _testStage.Step();

        _input.Tap(button);
        Assert.Empty(taps);
        _screen.LetsTapsThrough = true;
        _testStage.Play(seconds: 0.5f);
        _input.Tap(button).Tap(_testStage.Stage.Canvases.Find("task")!); // also through the banner
        Assert.Equal(["village", "village"], taps);

        _screen.SetBannerText("  ");
        Assert.Null(_testStage.Stage.Canvases.Find("task"));
    }

    [Theory]
    [InlineData(1920, 1080, 0, 640, 270, 640, 360)]      // begins with the main part
    [InlineData(1920, 1080, 1, 0, 0, 1920, 1080)]
    [InlineData(2520, 1080, 1, 0, 38.57f, 1920, 822.86f)] // a wide window cuts off above and below
    [InlineData(1080, 1080, 1, 420, 0, 1080, 1080)]       // a narrow window cuts off the sides
    [InlineData(1080, 1080, 0, 640, 130, 640, 640)]
    public void Cutscene_picture_fills_every_window_without_being_stretched(
        float width, float height, float progress, float x, float y, float viewWidth, float viewHeight)
    {
        Rect whole = new(0, 0, 1920, 1080), firstView = new(640, 270, 640, 360);
        Rect view = FullPicture.GetVisiblePart(whole, firstView, new Vector2(width, height), progress);
        Assert.Equal(x, view.X, tolerance: 0.01f);
        Assert.Equal(y, view.Y, tolerance: 0.01f);
        Assert.Equal(viewWidth, view.Width, tolerance: 0.01f);
        Assert.Equal(viewHeight, view.Height, tolerance: 0.01f);
    }

    private IEnumerator Show(string stepName) => stepName switch
    {
        "black" => _screen.SetBlack(time: 1),
        "darkness" => _screen.Darken(),
        "village" => _screen.ClearScreen(time: 1),
        "text" => _screen.SetNarration("Lalu kantormu tutup.", secondsPerCharacter: 0.05f),
        "text at once" => _screen.SetNarration("Lalu kantormu tutup.", secondsPerCharacter: 0),
        _ => _screen.SetImage(_picture, time: 1, waitClick: !stepName.Contains("no tap"), skippable: stepName.Contains("skippable")),
    };
}
