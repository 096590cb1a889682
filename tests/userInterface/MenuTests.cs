/*
 * Covers the volume slider, the comparison of version numbers, the main menu's message about a
 * newer version, the full-screen setting and the boot progress. Tests about what outlives a
 * session act once, call Restart on the same stage, and then boot or add the component again to
 * see what it restores. The slider and the boot screen share the theme made in the constructor,
 * which also creates the event system before each test.
 */
using core;
using flows;
using gameEvent;
using online;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class MenuTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly UITheme _theme;

    public MenuTests()
    {
        _theme = new UITheme(_testStage.Stage);
        EVENT.Create();
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    /// <summary>
    /// The rows fit 10 · log2(position): 0.25 gives 10 · -2 = -20, and each halving takes away 10
    /// decibels. Position 0 has no finite logarithm and is pinned to -80.
    /// </summary>
    [Theory]
    [InlineData(0, -80)]       // silence
    [InlineData(0.25f, -20)]
    [InlineData(0.5f, -10)]    // half as loud
    [InlineData(1, 0)]
    public void Volume_slider_converts_between_its_position_and_decibels(float position, float decibels)
    {
        // NaN equals none of the expected values, so the test fails if the callback never runs.
        float reported = float.NaN;
        var moved = new VolumeSlider(_theme) { DecibelsChanged = value => reported = value };
        // Moves the slider away from its initial position first, so that the next assignment is a
        // change in every row.
        moved.Value = 0.7f;
        moved.Value = position;
        Assert.Equal(decibels, reported);

        var restored = new VolumeSlider(_theme) { Decibels = decibels };
        Assert.Equal(position, restored.Value);
    }

    [Fact]
    public void Volume_slider_reports_only_changes_by_the_player()
    {
        var reported = new List<float>();
        var slider = new VolumeSlider(_theme) { DecibelsChanged = reported.Add };
        slider.Decibels = -10;
        Assert.Empty(reported);

        slider.Value = 1; // as by dragging
        Assert.Equal([0], reported);
    }

    /// <summary>
    /// The first differing part decides: 1.2.5 is older than 1.3.0 because 2 &lt; 3, whatever the
    /// last part says. Null means that Parse refused the text, which needs exactly three numeric
    /// parts.
    /// </summary>
    [Theory]
    [InlineData("1.4.0b", true)]
    [InlineData("1.3.1", true)]
    [InlineData("1.3.0b", false)]     // the beta suffix doesn't count
    [InlineData("1.2.5", false)]
    [InlineData("0.9.9", false)]
    [InlineData("1.4", null)]
    [InlineData("1.4.0.1", null)]
    [InlineData("1.4.b", null)]
    [InlineData("", null)]
    public void Version_numbers_are_compared_from_left_to_right(string published, bool? isNewer) =>
        Assert.Equal(isNewer, GameVersion.Parse(published)?.IsNewerThan(GameVersion.Parse("1.3.0")!));

    [Fact]
    public void Main_menu_reports_a_newer_published_version()
    {
        WebServices.Open(_testStage.Stage.Platform);
        // The record has to be stored before the game boots below, because the menu compares its
        // own version with the published one.
        Task<RequestResult> publishing = WebServices.InsertOne("Metadata", "App", new { version = "1.4.0b" });
        _testStage.StepUntil(() => publishing.IsCompleted);

        _testStage.Restart();
        Booting.Start(_testStage.Stage);
        // A usable close button shows that the message has opened, so its text can be read.
        _testStage.StepUntil(() => _testStage.CanUse("close"));
        Assert.Contains("1.4.0b", ((Label)_testStage.Stage.Canvases.Find("message")!).Text);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Full_screen_mode_chosen_by_key_is_restored_after_restart(int keyPresses, bool isFull)
    {
        _testStage.Add("screen").Add(new FullScreen());
        // Each press toggles the mode: one leaves it full, two bring it back to a window.
        for (int i = 0; i < keyPresses; i++) new InputSimulator(_testStage).PressKeys(Key.F11);
        _testStage.Step();

        _testStage.Restart();
        _testStage.Add("screen").Add(new FullScreen());
        Assert.Equal(isFull, _testStage.Stage.Frame.IsFullScreen);
    }

    [Fact]
    public void Full_screen_mode_set_by_a_start_option_ends_with_the_program()
    {
        // Sets the frame directly instead of pressing the key, so the choice isn't remembered for
        // the next start.
        _testStage.Stage.Frame.IsFullScreen = true; // as by the option
        _testStage.Add("screen").Add(new FullScreen());
        _testStage.Step();

        _testStage.Restart();
        _testStage.Add("screen").Add(new FullScreen());
        Assert.False(_testStage.Stage.Frame.IsFullScreen);
    }

    [Fact]
    public void Boot_progress_never_goes_back()
    {
        _testStage.Add("boot").Add(new BootScreen(_theme));
        var progressView = (BootProgressView)_testStage.Stage.Canvases.Find("bootProgress")!;
        float lastProgress = 0;
        // The second 0, 0.5, 1 acts like a new phase that counts from the start. After the first 1
        // the allowed range is 1 to 1, so the view has to ignore the lower values.
        foreach (float progress in (float[])[0, 0.5f, 1, 0, 0.5f, 1])
        {
            BootProgressEvent.Raise("Membangunkan Mang Pepeng", progress);
            _testStage.Play(seconds: 0.5f);
            Assert.InRange(progressView.VisibleProgress, lastProgress, 1);
            lastProgress = progressView.VisibleProgress;
        }
        Assert.Equal(1, lastProgress);
    }
}
