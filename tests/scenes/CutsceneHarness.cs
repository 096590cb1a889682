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
public sealed class CutsceneHarness : IDisposable
{
    private const int FirstId = 9000;

    private readonly ContentCopy _content = new();
    private readonly IReadOnlyList<string> _scripts;

    /// <param name="scripts">Scripts in the language of <c>.scene</c> files, without the place and conditions.</param>
    public CutsceneHarness(IReadOnlyList<string> scripts)
    {
        _scripts = scripts;
        for (int i = 0; i < scripts.Count; i++)
        {
            File.WriteAllText(Path.Combine(_content.Folder, "cutscenes", $"{i}.scene"), $"in Warteg\nwhen called\n\n{scripts[i]}\n");
        }
        string names = string.Concat(scripts.Select(static (_, i) => $$"""{ "name": "{{i}}", "id": {{FirstId + i}} },"""));
        _content.ReplaceText("cutscenes/cutscenes.json", "\n[\n", $"\n[\n{names}\n");
        _content.ReplaceText("places/warteg.json", "\"from\": \"12:00\", \"until\": \"15:00\"", "\"when\": [\"seen 0\"]"); // the cat
        Driver = new GameDriver(seed: 4, _content.Folder).BeginGame().FastTravelTo("Warteg").SetTime("12:00").Wait(seconds: 1);
        EVENT.Register<CutsceneCompleteEvent>(_ => CharactersAtEnd = [.. VisibleCharacters]);
    }

    public GameDriver Driver { get; }

    /// <summary>
    /// Visible characters with position, direction and posture. Positions are in drawing units, as in the files of places.
    /// </summary>
    public IEnumerable<string> VisibleCharacters =>
        from sceneObject in Driver.Stage.Persistent.Roots
        let body = sceneObject.Get<ActorObject>()
        where sceneObject.IsActive && body is not null
        orderby sceneObject.Name
        select Describe(sceneObject.Name, body);

    /// <summary><see cref="VisibleCharacters"/> at the end of the last cutscene, before the villagers returned.</summary>
    public IReadOnlyList<string> CharactersAtEnd { get; private set; } = [];

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>Starts a cutscene as the game does.</summary>
    public Coroutine Start(string script) => Cutscenes.DirectPlay(Find(script));

    /// <summary>Plays a cutscene to its end, and waits until the player can act again.</summary>
    public void PlayToEnd(string script)
    {
        Coroutine playback = Start(script);
        Driver.WaitUntil(() => playback.IsDone && !GLOBAL.App.IsInFlow);
    }

    /// <summary>Registers a cutscene to start at the next arrival at its place.</summary>
    public void StartOnArrival(string script) => Cutscenes.RegisterForceNext(Find(script));

    /// <summary>Runs only the steps of a cutscene. They can be repeated and cancelled.</summary>
    public RoutineInstance RunSteps(string script)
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

    private static string Describe(string name, ActorObject body)
    {
        Vector2 position = body.Locomotion.Position * WorldDrawable.DrawingUnits;
        return $"{name} {position.X:0},{position.Y:0} {body.Locomotion.FaceDirection} {body.Animation.Posture}";
    }

    private CutsceneGraph Find(string script) => Driver.Stage.Content.Get<CutsceneGraph>($"{_scripts.ToList().IndexOf(script)}");
}
