/*
 * Checks the light of a place at different hours: the blending of gradient colors, the shadow of a
 * house and its lit windows. ShowHouse builds the scene, moves the clock and draws one frame, and
 * the tests then read the shadow and light layers of that frame. The gradient test needs no scene.
 */
using core;
using flows;
using time;

namespace environment.tests;

public sealed class PlaceLightsTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public PlaceLightsTests() => GameEvents.Clear(); // villagers of other tests would react

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Theory]
    [InlineData("05:00", "#000000")]
    [InlineData("06:00", "#000000")]
    [InlineData("06:15", "#404040")]
    [InlineData("07:00", "#FFFFFF")]
    [InlineData("23:59", "#FFFFFF")]
    public void Gradient_blends_colors_between_its_times(string now, string color)
    {
        // The later time is listed first on purpose, since the order in a file must not matter.
        // Before the first and after the last time the nearest color holds, without blending
        // across midnight. 06:15 is a quarter of the way: 0.25 x 255 is about 64, or hex 40.
        var gradient = new Gradient { stops = new Dictionary<Time, Color> { [new(7, 0)] = Color.White, [new(6, 0)] = Color.Black } };

        Assert.Equal(Color.Hex(color).R, gradient.At(Time.Parse(now)).R, tolerance: 0.01f);
    }

    [Theory]
    [InlineData("08:00", -1)]
    [InlineData("12:00", 0)]
    [InlineData("16:00", 1)]
    [InlineData("22:00", null)]
    public async Task Shadow_moves_from_left_to_right_until_the_sun_sets(string now, int? side)
    {
        await ShowHouse(now);
        Assert.Equal(side, ShadowSide());
    }

    [Theory]
    [InlineData("16:00", false)]
    [InlineData("22:00", true)]
    public async Task Windows_shine_only_at_night(string now, bool areLit)
    {
        await ShowHouse(now);
        // A lit window is recognized by normal blending, so batches with another blend mode don't
        // count.
        Assert.Equal(areLit, _testStage.Stage.Frame.Lights.Batches.ToArray().Any(batch => batch.Blend == Blend.Normal));
    }

    private async Task ShowHouse(string now)
    {
        await _testStage.Stage.Content.AddKinds().Load();
        // The lights are added at 07:30 and the clock is moved afterwards, so they must follow the
        // time and not just read it once.
        new GameClock().Set(Time.Parse("07:30"), Date.DayOne);
        _testStage.Add("house").Add(new Sprite { Picture = _testStage.Stage.Pictures.Get("places/outdoor/house") });
        PlaceLights.Add(_testStage.Stage.ActiveScene, _testStage.Stage.Content.Get<SceneData>("Area 1").layout!);
        new GameClock().Set(Time.Parse(now), Date.DayOne);
        _testStage.Step();
    }

    /// <summary>Side of the house on which its shadow lies: -1 is left, 1 is right. Null without a shadow.</summary>
    private int? ShadowSide()
    {
        Frame frame = _testStage.Stage.Frame;
        // Average throws on an empty sequence, so a frame without shadows has to leave here.
        if (frame.Shadows.QuadCount == 0) return null;

        float center = frame.Shadows.Vertices.ToArray().Average(static corner => corner.Position.X);
        // Offsets of up to 50 pixels from the middle of the frame count as no side: 40 gives 0.4
        // and rounds to 0, -130 gives -1.3 and becomes -1.
        return MathF.Sign(MathF.Round((center - frame.Size.X / 2) / 100));
    }
}
