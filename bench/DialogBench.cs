using actor;
using BenchmarkDotNet.Attributes;
using core;
using dialog;

namespace bench;

/// <summary>Measures starting a dialogue, with the frame that shows its first letter: at most 2 ms.</summary>
public class DialogBench : GameBench
{
    private DialogGraph _graph = null!;
    private SpeakerInfo _speaker;

    [GlobalSetup]
    public void Begin()
    {
        Boot();
        SystemRegistry.Load();
        _graph = Stage.Content.Get<DialogGraph>("Bu Nina");
        _speaker = SystemLocator.ActorSystem.worldActors.Single(static villager => villager.Data.name == "Bu Nina").GetSpeakerInfo();
    }

    [Benchmark]
    public void Open()
    {
        _graph.PlayEventOrDefault(_speaker, DialogMark.FIRST_TALK, onComplete: null);
        StepOnce();
        SystemLocator.DialogSystem.Abort();
    }
}
