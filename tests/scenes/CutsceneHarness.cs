using System.Collections;
using System.Numerics;
using actor;
using core;
using cutscene;
using dialog.tests;
using gameEvent;
using journeys;
using pawn;
using tovarine.util;

namespace scenes;

/// <summary>Plays short cutscenes written by a test, in the Warteg at noon.</summary>
public sealed class Rehearsal : IDisposable
{
    private const int FirstId = 9000;

    private readonly ContentCopy _content = new();
    private readonly IReadOnlyList<string> _scenes;

    /// <param name="scenes">Scripts in the language of <c>.scene</c> files, without the place and conditions.</param>
    public Rehearsal(IReadOnlyList<string> scenes)
    {
        _scenes = scenes;
        for (int i = 0; i < scenes.Count; i++)
        {
            File.WriteAllText(Path.Combine(_content.Folder, "cutscenes", $"{i}.scene"), $"in Warteg\nwhen called\n\n{scenes[i]}\n");
        }
        string names = string.Concat(scenes.Select(static (_, i) => $$"""{ "name": "{{i}}", "id": {{FirstId + i}} },"""));
        _content.Change("cutscenes/cutscenes.json", "\n[\n", $"\n[\n{names}\n");
        _content.Change("places/warteg.json", "\"from\": \"12:00\", \"until\": \"15:00\"", "\"when\": [\"seen 0\"]"); // the cat
        Play = new Play(seed: 4, _content.Folder).BeginGame().RideTo("Warteg").At("12:00").Wait(seconds: 1);
        EVENT.Register<CutsceneCompleteEvent>(_ => SeenAtEnd = [.. Seen]);
    }

    public Play Play { get; }

    /// <summary>
    /// Visible characters with position, direction and posture. Positions are in drawing units, as in the files of places.
    /// </summary>
    public IEnumerable<string> Seen =>
        from thing in Play.Stage.Persistent.Roots
        let body = thing.Get<ActorObject>()
        where thing.IsActive && body is not null
        orderby thing.Name
        select Tell(thing.Name, body);

    /// <summary><see cref="Seen"/> at the end of the last cutscene, before the villagers returned.</summary>
    public IReadOnlyList<string> SeenAtEnd { get; private set; } = [];

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>Starts a cutscene as the game does.</summary>
    public Coroutine Open(string scene) => Cutscenes.DirectPlay(Find(scene));

    /// <summary>Plays a cutscene to its end, and waits until the player can act again.</summary>
    public void Perform(string scene)
    {
        Coroutine played = Open(scene);
        Play.WaitUntil(() => played.IsDone && !GLOBAL.App.IsInFlow);
    }

    /// <summary>Registers a cutscene to start at the next arrival at its place.</summary>
    public void Await(string scene) => Cutscenes.RegisterForceNext(Find(scene));

    /// <summary>Runs only the steps of a cutscene. They can be repeated and cancelled.</summary>
    public RoutineInstance Begin(string scene)
    {
        RoutineInstance? played = null;
        Assert.True(GLOBAL.App.Play(Wrap()));
        Play.WaitUntil(() => played is not null);
        return played!;

        IEnumerator Wrap()
        {
            played = RoutineRunner.Run(Steps(Find(scene)), "Rehearsal");
            yield return Wait.Until(() => played.IsComplete);
        }
    }

    public void Dispose()
    {
        Play.Dispose();
        _content.Dispose();
    }

    private static IEnumerator Steps(CutsceneGraph scene)
    {
        using IDisposable away = SystemLocator.ActorSystem.KeepVillagersAway();
        SceneObject stage = GLOBAL.PersistentScene.Add("Rehearsal");
        Cutscenes.ScreenImage.Activate(0);
        try
        {
            yield return stage.Add(new CutscenePlayback(scene, Cutscenes.PawnRegistry, Cutscenes.ScreenImage)).Play(scene.Script!.Parts);
        }
        finally
        {
            stage.DestroyNow();
            Cutscenes.PawnRegistry.Clear();
            Cutscenes.ScreenImage.Deactivate();
        }
    }

    private static string Tell(string name, ActorObject body)
    {
        Vector2 at = body.Locomotion.Position * WorldDrawable.DrawingUnits;
        return $"{name} {at.X:0},{at.Y:0} {body.Locomotion.FaceDirection} {body.Animation.Posture}";
    }

    private CutsceneGraph Find(string scene) => Play.Stage.Content.Get<CutsceneGraph>($"{_scenes.ToList().IndexOf(scene)}");
}
