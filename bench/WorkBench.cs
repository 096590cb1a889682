using BenchmarkDotNet.Attributes;
using core;
using environment;
using minigame;

namespace bench;

/// <summary>
/// Measures the work mini-game: at most 0.5 ms per frame, without allocations within an hour of work. From the tap until the
/// player can begin, it takes at most 500 ms besides the fades, with all pictures rasterized anew.
/// </summary>
[MemoryDiagnoser]
public class WorkBench : GameBench
{
    private readonly List<Work> _jobs = [];
    private int _next;

    [GlobalSetup(Target = nameof(IdleFrame))]
    public void SetUpIdleFrame()
    {
        GoTo("Warteg");
        OpenMiniGame();
        // Disables the button, as if something covered it, so that the hour never ends.
        Stage.Canvases.Find("work")!.IsTouchable = false;
        Play(seconds: 2);
    }

    [Benchmark]
    public void IdleFrame() => StepOnce();

    [GlobalSetup(Target = nameof(OpenMiniGame))]
    public void SetUpOpening()
    {
        Stage.Pictures.IsRendering = true;
        GoTo("Warteg");
    }

    [IterationSetup(Target = nameof(OpenMiniGame))]
    public void QuitMiniGame()
    {
        if (!IsReachable("back")) return;

        ((Button)Stage.Canvases.Find("back")!).Clicked!();
        PlayUntil(() => IsReachable("phone") && !GLOBAL.App.IsInFlow);
    }

    [Benchmark]
    public void OpenMiniGame()
    {
        Work job = _jobs[_next++ % _jobs.Count];
        PlayUntil(() => GLOBAL.App.LoadMiniGame<WorkMiniGameUI>(GLOBAL.WorkScene, shift => shift.Set(job)));
        PlayUntil(() => IsReachable("work"));
    }

    private void GoTo(string place)
    {
        Boot();
        _jobs.AddRange(Stage.Content.All<Work>());
        SceneData target = Stage.Content.Get<SceneData>(place);
        PlayUntil(() => GLOBAL.App.PlayNewGame("Ayu"));
        PlayUntil(() => GLOBAL.App.FastTravel(target));
        PlayUntil(() => IsReachable("phone") && GLOBAL.CurrentScene == target);
    }
}
