using System.Collections;
using engine.tests;
using flows;
using tovarine.util;

namespace core.tests;

public sealed class SceneLoaderTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly SceneLoader _loader = new();

    private static ScreenFade Fade => GLOBAL.PersistentScene.Roots.Select(thing => thing.Get<ScreenFade>()).OfType<ScreenFade>().Single();

    public void Dispose() => _quiet.Dispose();

    [Fact]
    public void Scene_is_built_once_until_it_is_unloaded()
    {
        int built = 0, told = 0;
        var garden = new SceneReference("Garden", _ => built++);

        Play(_loader.Load(garden, _ => told++));
        Play(_loader.Load(garden, _ => told++));
        Assert.Equal("Garden", _quiet.Stage.ActiveScene.Name);
        Play(_loader.Unload(garden, () => told++));
        Play(_loader.Unload(garden, () => told++));
        Assert.Empty(_quiet.Stage.Scenes);
        Play(_loader.Load(garden));

        Assert.Equal((2, 2), (built, told));
    }

    [Fact]
    public void Failed_scene_can_be_loaded_again()
    {
        bool isBroken = true;
        var garden = new SceneReference("Garden", _ =>
        {
            if (isBroken) throw new InvalidOperationException("no fence");
        });

        Play(_loader.Load(garden));
        Assert.Empty(_quiet.Stage.Scenes);
        isBroken = false;
        Play(_loader.Load(garden));

        Assert.Single(_quiet.Stage.Scenes);
        Assert.Single(_quiet.Faults);
    }

    [Fact]
    public void Scene_without_its_content_counts_as_failed()
    {
        Play(_loader.Load(GameScenes.Parse("MainMenu"))); // its background needs content

        Assert.Empty(_quiet.Stage.Scenes);
        Assert.Contains("MainMenu", _quiet.Faults[^1].Text);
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
    public void Screen_fades_out_and_in_from_its_current_state(float before, string way, float seconds, float first, float last)
    {
        _quiet.Step();
        Fade.SetValue(before);

        RoutineRunner.Run(way == "out" ? _loader.FadeOut(seconds) : _loader.FadeIn(seconds), "fade");
        Assert.Equal(first, Fade.Value, 0.001f);
        _quiet.Play(seconds: 0.3f);

        Assert.Equal(last, Fade.Value);
    }

    private void Play(IEnumerator steps)
    {
        RoutineRunner.Run(steps, "steps");
        _quiet.Play(seconds: 0.1f);
    }
}
