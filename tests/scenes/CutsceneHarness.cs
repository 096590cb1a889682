using System.Collections;
using System.Numerics;
using actor;
using core;
using cutscene;
using gameEvent;
using pawn;
using tovarine.util;

namespace scenes;

/// <summary>A visible character. The position is in drawing units, as in the files of places.</summary>
public readonly record struct VisibleCharacter(string Name, int X, int Y, FaceDirection Direction, Posture Posture);

/// <summary>Plays short cutscenes written by a test, in the Warteg at noon.</summary>
public sealed class CutsceneHarness : IDisposable
{
    /// <summary>Spots of the Warteg, in drawing units.</summary>
    public static readonly Vector2 Table = new(160, 127), Counter = new(380, 152), Sink = new(592, 216), Door = new(80, 26);

    // Above the ids of all real cutscenes.
    private const int FirstId = 9000;

    private readonly ContentCopy _content = new();
    private readonly IReadOnlyList<string> _scripts;

    /// <param name="scripts">Scripts in the language of <c>.scene</c> files, without the place and conditions.</param>
    public CutsceneHarness(params IReadOnlyList<string> scripts)
    {
        _scripts = scripts;
        for (int i = 0; i < scripts.Count; i++)
        {
            File.WriteAllText(Path.Combine(_content.Folder, "cutscenes", $"{i}.scene"), $"in Warteg\nwhen called\n\n{scripts[i]}\n");
        }
        string names = string.Concat(scripts.Select(static (_, i) => $$"""{ "name": "{{i}}", "id": {{FirstId + i}} },"""));
        _content.ReplaceText("cutscenes/cutscenes.json", "\n[\n", $"\n[\n{names}\n");
        // The cat in the Warteg appears when the first cutscene has been seen.
        _content.ReplaceText("places/warteg.json", "\"from\": \"12:00\", \"until\": \"15:00\"", "\"when\": [\"seen 0\"]");
        Driver = new GameDriver(contentFolder: _content.Folder).BeginGame().FastTravelTo("Warteg").SetTime("12:00").Wait(seconds: 1);
        EVENT.Register<CutsceneCompleteEvent>(_ => CharactersAtEnd = [.. VisibleCharacters]);
    }

    public GameDriver Driver { get; }

    /// <summary>All visible characters, in the order of their names.</summary>
    public IEnumerable<VisibleCharacter> VisibleCharacters =>
        from sceneObject in Driver.Stage.Persistent.Roots
        let body = sceneObject.Get<ActorObject>()
        where sceneObject.IsActive && body is not null
        orderby sceneObject.Name
        select Describe(sceneObject.Name, body);

    /// <summary><see cref="VisibleCharacters"/> at the end of the last cutscene, before the villagers returned.</summary>
    public IReadOnlyList<VisibleCharacter> CharactersAtEnd { get; private set; } = [];

    /// <summary>Whether the player can act and has a task.</summary>
    public bool HasTask => !GLOBAL.App.BlocksPlayer && Driver.Stage.Canvases.Find("task") is not null;

    /// <summary>The narration on the screen, or null.</summary>
    public string? Narration => (Driver.Stage.Canvases.Find("narration") as Label)?.Text;

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>Starts a cutscene as the game does. Without a script, it is the first one.</summary>
    public Coroutine Start(string? script = null) => Cutscenes.DirectPlay(Find(script));

    /// <summary>Plays a cutscene to its end, and waits until the player can act again.</summary>
    public void PlayToEnd(string? script = null) => WaitForEnd(Start(script));

    /// <summary>Waits for the end of a cutscene, and until the player can act again.</summary>
    public void WaitForEnd(Coroutine cutscene) => Driver.WaitUntil(() => cutscene.IsDone && !GLOBAL.App.IsInFlow);

    /// <summary>Starts the first cutscene, and waits until the player has a task.</summary>
    public Coroutine StartTask()
    {
        Coroutine cutscene = Start();
        Driver.WaitUntil(() => HasTask);
        return cutscene;
    }

    /// <summary>Taps this point of the place, in drawing units, and waits until the player character has arrived.</summary>
    public GameDriver TapPoint(Vector2 point) => Driver.TapWorld(point / WorldDrawable.DrawingUnits).WaitUntilStanding();

    /// <summary>Taps the narration on the screen twice: to show all of its text, and to go on.</summary>
    public void CloseNarration() => Driver.Tap("story").Tap("story");

    /// <summary>Registers a cutscene to start at the next arrival at its place.</summary>
    public void StartOnArrival(string? script = null) => Cutscenes.RegisterForceNext(Find(script));

    /// <summary>Runs only the steps of a cutscene. They can be repeated and cancelled. Without a script, it is the first one.</summary>
    public RoutineInstance RunSteps(string? script = null)
    {
        RoutineInstance? playback = null;
        Assert.True(GLOBAL.App.Play(RunAsFlow()));
        Driver.WaitUntil(() => playback is not null);
        return playback!;

        IEnumerator RunAsFlow()
        {
            playback = RoutineRunner.Run(PlaySteps(Find(script)), "Cutscene steps");
            yield return Wait.Until(() => playback.IsComplete);
        }
    }

    public void Dispose()
    {
        Driver.Dispose();
        _content.Dispose();
    }

    private static IEnumerator PlaySteps(CutsceneGraph cutscene)
    {
        using IDisposable hiddenVillagers = SystemLocator.ActorSystem.HideVillagers();
        SceneObject root = GLOBAL.PersistentScene.Add("Cutscene steps");
        Cutscenes.ScreenImage.Activate(0);
        try
        {
            yield return root.Add(new CutscenePlayback(cutscene, Cutscenes.PawnRegistry, Cutscenes.ScreenImage))
                .Play(cutscene.Script!.Parts);
        }
        finally
        {
            root.DestroyNow();
            Cutscenes.PawnRegistry.Clear();
            Cutscenes.ScreenImage.Deactivate();
        }
    }

    private static VisibleCharacter Describe(string name, ActorObject body)
    {
        Vector2 position = body.Locomotion.Position * WorldDrawable.DrawingUnits;
        var x = (int)MathF.Round(position.X);
        var y = (int)MathF.Round(position.Y);
        return new VisibleCharacter(name, x, y, body.Locomotion.FaceDirection, body.Animation.Posture);
    }

    private CutsceneGraph Find(string? script)
    {
        int index = script is null ? 0 : _scripts.ToList().IndexOf(script);
        return Driver.Stage.Content.Get<CutsceneGraph>($"{index}");
    }
}
