using core;
using engine.tests;
using flows;
using gameEvent;
using online;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class MenuTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Kit _kit;

    public MenuTests()
    {
        _kit = new Kit(_quiet.Stage);
        EVENT.Create();
    }

    public void Dispose() => _quiet.EndWell();

    [Theory]
    [InlineData(0, -80)]       // silence
    [InlineData(0.25f, -20)]
    [InlineData(0.5f, -10)]    // half as loud
    [InlineData(1, 0)]
    public void A_volume_sounds_as_even_as_its_slider_moves(float way, float decibels)
    {
        var told = new List<float>();
        var slider = new VolumeSlider(_kit) { DecibelsChanged = told.Add };
        slider.Decibels = -6;
        Assert.Empty(told); // only she changes it

        slider.Value = way;
        Assert.Equal([decibels], told);

        slider.Decibels = -6;
        slider.Decibels = decibels;
        Assert.Equal(way, slider.Value);
    }

    [Theory]
    [InlineData("1.4.0b", true)]
    [InlineData("1.3.1", true)]
    [InlineData("1.3.0b", false)]     // the beta mark makes no version newer
    [InlineData("1.2.5", false)]
    [InlineData("0.9.9", false)]
    [InlineData("1.4", null)]
    [InlineData("1.4.0.1", null)]
    [InlineData("1.4.b", null)]
    [InlineData("", null)]
    public void The_first_number_that_differs_says_which_version_is_newer(string published, bool? isNewer) =>
        Assert.Equal(isNewer, GameVersion.Read(published)?.IsNewerThan(GameVersion.Read("1.3.0")!));

    [Fact]
    public void The_menu_tells_her_which_newer_version_has_been_published()
    {
        WebServices.Open(_quiet.Stage.Machine);
        Task<RequestResult> publishing = WebServices.InsertOne("Metadata", "App", new { version = "1.4.0b" });
        _quiet.StepUntil(() => publishing.IsCompleted);

        _quiet.Restart();
        Booting.Start(_quiet.Stage);
        _quiet.StepUntil(() => _quiet.Has("close"));
        Assert.Contains("1.4.0b", ((Label)_quiet.Stage.Canvases.Find("words")!).Text);
    }

    [Theory]
    [InlineData(false, 1, true)]
    [InlineData(false, 2, false)]
    [InlineData(true, 0, false)]    // a start option is for one time
    public void The_window_comes_back_as_she_left_it(bool isFullByOption, int switches, bool isFull)
    {
        _quiet.Stage.Frame.IsFullScreen = isFullByOption;
        _quiet.Add("screen").Add(new FullScreen());
        for (int i = 0; i < switches; i++) new Hand(_quiet).Strike(Key.F11);
        _quiet.Step();

        _quiet.Restart();
        _quiet.Add("screen").Add(new FullScreen());
        Assert.Equal(isFull, _quiet.Stage.Frame.IsFullScreen);
    }

    [Fact]
    public void On_the_boot_screen_the_way_home_only_gets_shorter()
    {
        _quiet.Add("boot").Add(new BootScreen(_kit));
        var way = (WayHome)_quiet.Stage.Canvases.Find("way")!;
        float walked = 0;
        foreach (float progress in (float[])[0, 0.5f, 1, 0, 0.5f, 1])
        {
            BootProgressEvent.Raise("Membangunkan Mang Pepeng", progress);
            _quiet.Play(seconds: 0.5f);
            Assert.InRange(way.Walked, walked, 1);
            walked = way.Walked;
        }
        Assert.Equal(1, walked);
    }
}
