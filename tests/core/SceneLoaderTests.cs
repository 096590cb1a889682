using System.Collections;
using engine.tests;
using flows;
using tovarine.util;

namespace core.tests;

public sealed class SceneLoaderTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly SceneLoader _loader = new();

    private static ScreenFade Fade => GLOBAL.PersistentScene.Roots.Select(root => root.Get<ScreenFade>()).OfType<ScreenFade>().Single();

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Scene_is_built_once_until_it_is_unloaded()
    {
        int buildCount = 0, callbackCount = 0;
        var garden = new SceneReference("Garden", _ => buildCount++);

        RunSteps(_loader.Load(garden, _ => callbackCount++));
        RunSteps(_loader.Load(garden, _ => callbackCount++));
        Assert.Equal("Garden", _testStage.Stage.ActiveScene.Name);
        RunSteps(_loader.Unload(garden, () => callbackCount++));
        RunSteps(_loader.Unload(garden, () => callbackCount++));
        Assert.Empty(_testStage.Stage.Scenes);
        RunSteps(_loader.Load(garden));

        Assert.Equal((2, 2), (buildCount, callbackCount));
    }

    [Fact]
    public void Failed_scene_can_be_loaded_again()
    {
        bool isBroken = true;
        var garden = new SceneReference("Garden", _ =>
        {
            if (isBroken) throw new InvalidOperationException("no fence");
        });

        RunSteps(_loader.Load(garden));
        Assert.Empty(_testStage.Stage.Scenes);
        isBroken = false;
        RunSteps(_loader.Load(garden));

        Assert.Single(_testStage.Stage.Scenes);
        Assert.Single(_testStage.LoggedErrors);
    }

    [Fact]
    public void Scene_without_its_content_counts_as_failed()
    {
        RunSteps(_loader.Load(GameScenes.Parse("MainMenu"))); // its background needs content

        Assert.Empty(_testStage.Stage.Scenes);
        Assert.Contains("MainMenu", _testStage.LoggedErrors[^1].Text);
    }

    [Theory]
    [InlineData(0, "out", 0.2f, 0.083f, 1)]
    [InlineData(0.5f, "out", 0.2f, 1, 1)]
    [InlineData(0.95f, "out", 0.2f, 0.95f, 0.95f)]
    [InlineData(0.95f, "out", 0, 1, 1)]
    [InlineData(1, "in", 0.2f, 0.917f, 0)]
    [InlineData(0.5f, "in", 0.2f, 0.917f, 0)]
    [InlineData(0.05f, "in", 0.2f, 0.05f, 0.05f)]
    [InlineData(0.05f, "in", 0, 0, 0)]
    public void Screen_fades_out_and_in_from_its_current_state(
        float startValue, string direction, float seconds, float firstValue, float lastValue)
    {
        _testStage.Step();
        Fade.SetValue(startValue);

        RoutineRunner.Run(direction == "out" ? _loader.FadeOut(seconds) : _loader.FadeIn(seconds), "fade");
        Assert.Equal(firstValue, Fade.Value, 0.001f);
        _testStage.Play(seconds: 0.3f);

        Assert.Equal(lastValue, Fade.Value);
    }

    private void RunSteps(IEnumerator steps)
    {
        RoutineRunner.Run(steps, "steps");
        _testStage.Play(seconds: 0.1f);
    }
}
