using BenchmarkDotNet.Attributes;
using core;
using cutscene;
using environment;
using flows;
using time;

namespace bench;

/// <summary>Base class of benchmarks in the real game, with a temporary data folder.</summary>
public abstract class GameBench
{
    private const float FrameSeconds = 1 / 60f;

    private readonly string _folder = Directory.CreateTempSubdirectory("pelundi-bench-").FullName;

    protected GameBench() => Stage = new Stage(new Platform { DataFolder = _folder });

    protected Stage Stage { get; }

    [GlobalCleanup]
    public void End()
    {
        Stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    protected void StepOnce() => Stage.Step(FrameSeconds);

    /// <summary>Plays for a time in the game, as fast as possible.</summary>
    protected void Play(float seconds)
    {
        for (int frames = (int)MathF.Round(seconds / FrameSeconds); frames > 0; frames--) StepOnce();
    }

    protected bool IsReachable(string name) => Stage.Canvases.Find(name) is Widget widget && Stage.Canvases.CanReach(widget);

    /// <summary>
    /// Runs frames as fast as possible until <paramref name="done"/> returns true. Fades then take hardly any time.
    /// </summary>
    protected void PlayUntil(Func<bool> done)
    {
        while (!done()) Stage.Step(Stage.Pictures.IsBusy ? 0 : FrameSeconds);
    }

    /// <summary>
    /// Starts the game and plays until the boot screen is gone. Turns cutscenes off, since they would wait for answers.
    /// </summary>
    protected void Boot()
    {
        Booting.Start(Stage);
        while (Stage.Scenes.Any(static scene => scene.Name == "BootScene")) StepOnce();
        SystemLocator.CutsceneSystem.IsStoryEnabled = false;
    }

    /// <summary>Starts the game with a new life in this place, and plays until the player can walk there.</summary>
    protected void BootInto(string place, Time? time = null)
    {
        Stage.Persistent.Add("Quick start").Add(new QuickStart(place, time));
        Boot();
        SceneData target = Stage.Content.Get<SceneData>(place);
        while (GLOBAL.CurrentScene != target || GLOBAL.App.IsInFlow) StepOnce();
    }
}
