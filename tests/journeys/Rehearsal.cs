using System.Numerics;
using core;
using cutscene;
using dialog.tests;
using gameEvent;
using pawn;

namespace journeys;

/// <summary>The Warteg at noon, where short scenes are played of which the game's own story knows nothing.</summary>
public sealed class Rehearsal : IDisposable
{
    private const int FirstId = 9000;

    private readonly ContentCopy _content = new();
    private readonly string[] _scenes;

    /// <param name="scenes">Each in the language of the authors.</param>
    public Rehearsal(params string[] scenes)
    {
        _scenes = scenes;
        for (int i = 0; i < scenes.Length; i++)
        {
            File.WriteAllText(Path.Combine(_content.Folder, "cutscenes", $"{i}.scene"), $"in Warteg\nwhen called\n\n{scenes[i]}\n");
        }
        string names = string.Concat(scenes.Select(static (_, i) => $$"""{ "name": "{{i}}", "id": {{FirstId + i}} },"""));
        _content.Change("cutscenes/cutscenes.json", "\n[\n", $"\n[\n{names}\n");
        Play = new Play(seed: 4, _content.Folder).BeginGame().RideTo("Warteg").At("12:00").Wait(seconds: 1);
        EVENT.Register<CutsceneCompleteEvent>(_ => SeenAtEnd = [.. Seen]);
    }

    public Play Play { get; }

    /// <summary>Everybody who is to be seen, and where: in drawing units, as places are written down.</summary>
    public IEnumerable<string> Seen =>
        from thing in Play.Stage.Persistent.Roots
        let body = thing.Get<ActorObject>()
        where thing.IsActive && body is not null
        orderby thing.Name
        select Tell(thing.Name, body);

    /// <summary>The same when the last scene ended, before all went home.</summary>
    public IReadOnlyList<string> SeenAtEnd { get; private set; } = [];

    public Routine Begin(string scene) =>
        SystemLocator.CutsceneSystem.DirectPlay(Play.Stage.Content.Get<CutsceneGraph>($"{Array.IndexOf(_scenes, scene)}"));

    /// <summary>Plays it to its end, and until she can go on.</summary>
    public void Perform(string scene)
    {
        Routine played = Begin(scene);
        Play.WaitUntil(() => played.IsDone && !GLOBAL.App.IsInFlow);
    }

    public void Dispose()
    {
        Play.Dispose();
        _content.Dispose();
    }

    private static string Tell(string name, ActorObject body)
    {
        Vector2 at = body.Locomotion.Position * Thing.DrawingUnits;
        return $"{name} {at.X:0},{at.Y:0} {body.Locomotion.FaceDirection} {body.Animation.Posture}";
    }
}
