/*
 * Checks that a scene loader builds a scene once, can unload it and build it again, recovers from
 * a failed build, and fades the screen without jumps. Loading and unloading are routines, so
 * RunSteps starts one and plays a short stretch of stage time before the test looks at the stage.
 * The fade tests go frame by frame instead: RecordFade collects the opacities and AssertNoJump
 * compares neighbours. The test framework creates the class anew for each test, so no scene
 * carries over in the loader.
 */
using System.Collections;
using flows;
using tovarine.util;

namespace core.tests;

public sealed class SceneLoaderTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly SceneLoader _loader = new();

    /// <summary>
    /// Looked up again at each use. OfType drops the roots without a fade, and Single throws unless
    /// exactly one remains.
    /// </summary>
    private static ScreenFade Fade => GLOBAL.PersistentScene.Roots.Select(root => root.Get<ScreenFade>()).OfType<ScreenFade>().Single();

    public void Dispose() => _testStage.Dispose();

    [Fact]
    public void Scene_that_is_loaded_already_is_not_built_again()
    {
        int buildCount = 0;
        var garden = new SceneReference("Garden", _ => buildCount++);

        RunSteps(_loader.Load(garden));
        RunSteps(_loader.Load(garden));

        Assert.Equal(1, buildCount);
        Assert.Equal("Garden", _testStage.Stage.ActiveScene.Name);
    }

    [Fact]
    public void Unloaded_scene_can_be_loaded_again()
    {
        int buildCount = 0;
        var garden = new SceneReference("Garden", _ => buildCount++);
        RunSteps(_loader.Load(garden));

        RunSteps(_loader.Unload(garden));
        Assert.Empty(_testStage.Stage.Scenes);
        RunSteps(_loader.Load(garden));

        Assert.Equal(2, buildCount);
    }

    [Fact]
    public void Completion_is_reported_only_if_something_was_loaded_or_unloaded()
    {
        List<string> events = [];
        var garden = new SceneReference("Garden", static _ => { });

        // The second call of each pair finds nothing to do and must stay silent, so four calls
        // give two events.
        for (int i = 0; i < 2; i++) RunSteps(_loader.Load(garden, _ => events.Add("loaded")));
        for (int i = 0; i < 2; i++) RunSteps(_loader.Unload(garden, () => events.Add("unloaded")));

        Assert.Equal(["loaded", "unloaded"], events);
    }

    [Fact]
    public void Failed_scene_can_be_loaded_again()
    {
        // The build callback reads this variable at each attempt, so the same scene reference
        // fails first and succeeds later.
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
        RunSteps(_loader.Load(GameScenes.Parse("MainMenu"))); // the menu's background needs content

        Assert.Empty(_testStage.Stage.Scenes);
        Assert.Contains("MainMenu", _testStage.LoggedErrors[^1].Text);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    [InlineData(0.95f)]
    public void Screen_darkens_steadily_from_its_current_opacity(float initialOpacity)
    {
        // Starting at 0.95, a fade that began again from 0 would jump by 0.95 and fail the check.
        List<float> opacities = RecordFade(initialOpacity, _loader.FadeOut(seconds: 0.2f));

        AssertNoJump(opacities);
        Assert.Equal(1, opacities[^1]);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.5f)]
    [InlineData(0.05f)]
    public void Screen_clears_steadily_from_its_current_opacity(float initialOpacity)
    {
        List<float> opacities = RecordFade(initialOpacity, _loader.FadeIn(seconds: 0.2f));

        AssertNoJump(opacities);
        Assert.Equal(0, opacities[^1]);
    }

    [Fact]
    public void Fade_without_duration_is_complete_at_once()
    {
        // No frame is played before the assertion, so the fade has to finish inside Run.
        RoutineRunner.Run(_loader.FadeIn(seconds: 0), "fade");
        Assert.Equal(0, Fade.Value);

        RoutineRunner.Run(_loader.FadeOut(seconds: 0), "fade");
        Assert.Equal(1, Fade.Value);
    }

    /// <summary>Plays a fade to its end. Returns the opacity before it and in each frame.</summary>
    private List<float> RecordFade(float initialOpacity, IEnumerator fade)
    {
        _testStage.Step();
        Fade.SetValue(initialOpacity);
        List<float> opacities = [initialOpacity];
        RoutineInstance coroutine = RoutineRunner.Run(fade, "fade");
        while (!coroutine.IsComplete)
        {
            // Read before the step, so the last entry is the opacity of the frame before the
            // routine is seen as complete. The fade must have reached its end value by then.
            opacities.Add(Fade.Value);
            _testStage.Step();
        }
        return opacities;
    }

    /// <summary>A fade of 0.2 seconds takes 12 frames, so none may change more than a twelfth.</summary>
    private static void AssertNoJump(List<float> opacities) => Assert.All(
        opacities.Zip(opacities.Skip(1)), static frames => Assert.InRange(MathF.Abs(frames.Second - frames.First), 0, 1 / 12f + 0.001f));

    private void RunSteps(IEnumerator steps)
    {
        RoutineRunner.Run(steps, "steps");
        // These are 6 frames; steps that need longer would still be running when the test asserts.
        _testStage.Play(seconds: 0.1f);
    }
}
