/*
 * Times the opening of one talk: the setup boots the game and keeps the talk and its speaker, and
 * each run plays, steps one frame and breaks off, so that no talk stays open for the next run.
 */
using actor;
using BenchmarkDotNet.Attributes;
using core;
using dialog;

namespace bench;

/// <summary>A talk begins within 2 ms, with the frame that shows its first letter.</summary>
public class TalkBench : GameBench
{
    private DialogGraph _talks = null!;
    private SpeakerInfo _speaker;

    [GlobalSetup]
    public void Begin()
    {
        Boot();
        SystemRegistry.Load();
        _talks = Stage.Content.Get<DialogGraph>("Bu Nina");
        _speaker = SystemLocator.ActorSystem.worldActors.Single(static villager => villager.Data.name == "Bu Nina").GetSpeakerInfo();
    }

    [Benchmark]
    public void Open()
    {
        _talks.PlayEventOrDefault(_speaker, DialogMark.FIRST_TALK, onComplete: null);
        StepOnce();
        SystemLocator.DialogSystem.BreakOff();
    }
}
