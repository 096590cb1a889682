/*
 * Replaces the script "Pulang" in a copy of the game's content with the given scenes and plays
 * them in a running game. The constructor must write the script before it creates Play, which
 * reads that folder. Begin then picks a scene by its text, starts it inside a flow and returns as
 * soon as it runs, so the caller decides how long to wait and can look at Seen meanwhile.
 */
using System.Collections;
using System.Numerics;
using actor;
using core;
using cutscene;
using dialog.tests;
using pawn;
using tovarine.util;

namespace journeys;

/// <summary>The Warteg at noon, where short scenes are played of which the game's own stories know nothing.</summary>
public sealed class Rehearsal : IDisposable
{
    private readonly ContentCopy _content = new();

    /// <param name="scenes">Each in the language of the authors.</param>
    public Rehearsal(IReadOnlyList<string> scenes)
    {
        Scenes = scenes;
        // Each scene becomes a part named by its index: "a" and "b" give "== 0", "a", "== 1", "b".
        string parts = string.Join('\n', scenes.Select(static (scene, i) => $"== {i}\n{scene}"));
        File.WriteAllText(Path.Combine(_content.Folder, "cutscenes", "Pulang.scene"), $"~ wait 0\n{parts}\n");
        Play = new Play(seed: 4, _content.Folder).BeginGame().RideTo("Warteg").At("12:00").Wait(seconds: 1);
    }

    public IReadOnlyList<string> Scenes { get; }
    public Play Play { get; }

    /// <summary>Everybody who is to be seen, and where: in drawing units, as places are written down.</summary>
    public IEnumerable<string> Seen =>
        from body in Play.Stage.Persistent.Roots
        where body.IsActive && body.Get<ActorObject>() is not null
        orderby body.Name
        select Tell(body.Name, body.Get<ActorObject>()!);

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>Plays one of them, within a flow like every scene.</summary>
    public RoutineInstance Begin(string scene, Action? atEnd = null)
    {
        CutsceneGraph graph = Play.Stage.Content.Get<CutsceneGraph>("Pulang");
        // The text must be one of those given to the constructor, since any other yields the index
        // -1, for which no part was written. Of two equal texts, the first is played.
        IEnumerator steps = Perform(graph, graph.Script!.Parts[$"{Scenes.ToList().IndexOf(scene)}"], atEnd);
        RoutineInstance? played = null;
        Assert.True(GLOBAL.App.Play(Wrap()));
        // Wrap sets the variable only when the flow gets its turn. The flow itself stays open
        // until the steps are complete.
        Play.WaitUntil(() => played is not null);
        return played!;

        IEnumerator Wrap()
        {
            played = RoutineRunner.Run(steps, "Rehearsal");
            yield return Wait.Until(() => played.IsComplete);
        }
    }

    public void Dispose()
    {
        // The game goes first, as it was started on the folder that is deleted next.
        Play.Dispose();
        _content.Dispose();
    }

    private static IEnumerator Perform(CutsceneGraph graph, Sequence steps, Action? atEnd)
    {
        using IDisposable stage = SystemLocator.ActorSystem.KeepVillagersAway();
        Cutscenes.ScreenImage.Activate(0);
        try
        {
            yield return steps.Play(new Performance(graph, Cutscenes.PawnRegistry, Cutscenes.ScreenImage));
            // Runs only if the steps come to their end, and before the pawns are cleared, so it
            // still finds everybody in their last position.
            atEnd?.Invoke();
        }
        finally
        {
            Cutscenes.PawnRegistry.Clear();
            Cutscenes.ScreenImage.Deactivate();
        }
    }

    private static string Tell(string name, ActorObject body)
    {
        Vector2 at = body.Locomotion.Position * Thing.DrawingUnits;
        return $"{name} {at.X:0},{at.Y:0} {body.Locomotion.FaceDirection} {body.Animation.Posture}";
    }
}
