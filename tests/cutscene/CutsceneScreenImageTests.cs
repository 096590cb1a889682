/*
 * Checks the full-screen layer of cutscenes: how long each step lasts, when taps reach the village
 * below, and which part of a picture is visible. Steps are routines that the screen runs, while
 * the test advances the stage and presses keys through the input simulator. The constructor
 * activates the screen at full opacity; the tests about taps call AddVillageBelowTask, which
 * activates it again at opacity 0 above a button. The zoom is a plain calculation and is tested
 * with numbers alone.
 */
using System.Collections;
using System.Numerics;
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
        _screen.Activate(alpha: 1);
        _picture = theme.Icon("gallery");
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// A row holds the step, the seconds at which the player taps, and the second at which the step
    /// ends, where null means that it still waits after 3 seconds. With taps at 0.5 and 0.8, the
    /// first completes a skippable picture and the second ends it. Without "skippable", the tap at
    /// 0.5 has no effect, and only one after the full second counts.
    /// </summary>
    [Theory]
    [InlineData("picture", new double[0], null)]       // a second to appear, then waits for a tap
    [InlineData("picture", new[] { 0.5 }, null)]       // tapped before it has appeared
    [InlineData("picture", new[] { 0.5, 1.5 }, 1.5)]
    [InlineData("picture, skippable", new[] { 0.5 }, null)] // the first tap only completes it
    [InlineData("picture, skippable", new[] { 0.5, 0.8 }, 0.8)]
    [InlineData("picture, no tap", new double[0], 1.0)] // waits for no tap
    [InlineData("picture, no tap, skippable", new[] { 0.5 }, 0.5)]
    [InlineData("black", new[] { 0.5 }, 1.0)] // no tap shortens it
    [InlineData("darkness", new double[0], 0.0)]       // takes no time
    [InlineData("text", new double[0], null)]          // 20 letters, a second to write
    [InlineData("text", new[] { 0.5 }, null)] // the first tap only completes it
    [InlineData("text", new[] { 0.5, 0.8 }, 0.8)]
    [InlineData("text", new[] { 1.5 }, 1.5)]
    [InlineData("text at once", new[] { 0.3 }, 0.3)]
    [InlineData("village", new[] { 0.5 }, 1.0)]
    public void Cutscene_continues_when_its_picture_or_text_has_been_seen(string stepName, double[] tapTimes, double? expectedEnd)
    {
        const double MaxSeconds = 3;
        double start = _testStage.Stage.Now;
        Coroutine step = _screen.Run(Show(stepName));
        double? end = null;
        int tapCount = 0;
        while (_testStage.Stage.Now < start + MaxSeconds && end is null)
        {
            // A tap falls into the first frame at or after its time. If none is due, the stage
            // moves on by a frame.
            if (tapCount < tapTimes.Length && _testStage.Stage.Now >= start + tapTimes[tapCount])
            {
                _input.PressKeys(tapCount % 2 == 0 ? Key.Enter : Key.Space); // both work like a tap
                tapCount++;
            }
            else _testStage.Step();
            if (step.IsDone) end = _testStage.Stage.Now - start;
        }

        // Compared separately, because the next line turns null into 0 and couldn't tell a step
        // that never ends from "darkness", which ends at 0.
        Assert.Equal(expectedEnd is null, end is null);
        Assert.Equal(expectedEnd ?? 0, end ?? 0, tolerance: 0.1);
        // Black and darkness count as clear, since they show neither picture nor text, but they
        // still cover the village. Only "village" uncovers it.
        Assert.Equal(stepName is "black" or "darkness" or "village", _screen.IsClearScreen);
        Assert.Equal(stepName != "village", _screen.IsCovered);
    }

    [Fact]
    public void New_text_of_a_cutscene_ends_the_previous_picture()
    {
        // Half a second later the picture is still appearing, so only the new text can have ended
        // it.
        Coroutine picture = _screen.Run(_screen.SetImage(_picture, time: 1));
        _testStage.Play(seconds: 0.5f);
        // With 0 seconds per character the text is complete at once and then waits for a tap, so
        // it isn't done below.
        Coroutine narration = _screen.Run(_screen.SetNarration("Lalu kantormu tutup.", secondsPerCharacter: 0));
        _testStage.Play(seconds: 0.1f);

        Assert.True(picture.IsDone);
        Assert.False(narration.IsDone);
    }

    [Fact]
    public void Text_of_a_cancelled_cutscene_disappears()
    {
        Coroutine narration = _screen.Run(_screen.SetNarration("Lalu kantormu tutup.", secondsPerCharacter: 0));
        _testStage.Play(seconds: 0.1f);
        // Stops the routine while it waits for a tap, so it can't remove its text itself;
        // ClearScreen has to.
        narration.Stop();

        _screen.Run(_screen.ClearScreen(time: 0.5f));
        _input.PressKeys(Key.Space);
        _testStage.Play(seconds: 1);

        Assert.True(_screen.IsClearScreen);
        Assert.False(_screen.IsCovered);
    }

    [Fact]
    public void Cutscene_blocks_taps_on_the_village()
    {
        int villageTaps = 0;
        Button village = AddVillageBelowTask(onTapped: () => villageTaps++);

        // The screen is fully transparent here and still takes the tap, because LetsTapsThrough
        // hasn't been set.
        _input.Tap(village);

        Assert.Equal(0, villageTaps);
    }

    [Fact]
    public void Player_with_a_task_can_tap_the_village_also_through_the_banner()
    {
        int villageTaps = 0;
        Button village = AddVillageBelowTask(onTapped: () => villageTaps++);
        _screen.LetsTapsThrough = true;
        _testStage.Play(seconds: 0.5f);

        // The second tap aims at the banner and has to reach the button beneath it, which makes
        // two.
        _input.Tap(village).Tap(_testStage.Stage.Canvases.Find("task")!);

        Assert.Equal(2, villageTaps);
    }

    [Fact]
    public void Blank_text_hides_the_banner()
    {
        _screen.SetBannerText("Cari Ibu!");
        Assert.NotNull(_testStage.Stage.Canvases.Find("task"));

        // Spaces alone count as no text, and the canvas is removed rather than left empty.
        _screen.SetBannerText("  ");
        Assert.Null(_testStage.Stage.Canvases.Find("task"));
    }

    // Size of the window, progress of the zoom, and the expected part of the picture: left, top, width, height.
    [Theory]
    [InlineData(1920, 1080, 0, 640, 270, 640, 360)]      // begins with the main part
    [InlineData(1920, 1080, 1, 0, 0, 1920, 1080)]
    [InlineData(2520, 1080, 1, 0, 38.57f, 1920, 822.86f)] // a wide window cuts off above and below
    [InlineData(1080, 1080, 1, 420, 0, 1080, 1080)]       // a narrow window cuts off the sides
    [InlineData(1080, 1080, 0, 640, 130, 640, 640)]
    public void Cutscene_picture_fills_every_window_without_being_stretched(
        float width, float height, float progress, float x, float y, float viewWidth, float viewHeight)
    {
        var picture = new Rect(0, 0, 1920, 1080);
        // Its centre is (960, 450), above the centre of the picture at (960, 540).
        var mainPart = new Rect(640, 270, 640, 360);

        // The view has the shape of the window and is centred on the main part as far as the
        // picture allows. At progress 0 it encloses the main part: a square window needs 640 by
        // 640, from 450 - 320 = 130. At progress 1 it is as large as fits: for 2520 by 1080 that
        // is 1920 / 2.333 = 822.86 high, from 450 - 411.43 = 38.57. At 1920 by 1080 the top would
        // be 450 - 540 = -90, so it is held at 0.
        Rect view = FullPicture.GetVisiblePart(picture, mainPart, new Vector2(width, height), progress);

        Assert.Equal(x, view.X, tolerance: 0.01f);
        Assert.Equal(y, view.Y, tolerance: 0.01f);
        Assert.Equal(viewWidth, view.Width, tolerance: 0.01f);
        Assert.Equal(viewHeight, view.Height, tolerance: 0.01f);
    }

    /// <summary>Adds a button in place of the village, and shows a cutscene with a task above it.</summary>
    private Button AddVillageBelowTask(Action onTapped)
    {
        // Fills its canvas, so a tap on the banner also lies above the button.
        var village = new Button { Name = "village", Width = Length.Fill, Height = Length.Fill, Clicked = onTapped };
        _testStage.Add("village").Add(new Canvas { Children = [village] });
        _screen.Activate(alpha: 0);
        _screen.SetBannerText("Ketuk lantai buat jalan. Cari Ibu!");
        _testStage.Step();
        return village;
    }

    /// <summary>
    /// Names that aren't listed show the picture, and the words "no tap" and "skippable" in them
    /// set its options. The text has 20 characters, which at 0.05 seconds each take 1 second.
    /// </summary>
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
