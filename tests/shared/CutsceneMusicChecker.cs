using audio;
using core;
using cutscene;
using environment;

namespace journeys;

/// <summary>
/// Checks the music around each cutscene: before and after it that of the place, during it the same or what the cutscene has
/// chosen. Anything else fails the test.
/// </summary>
public sealed class Ear : Component
{
    // Music of the mini-games that a tutorial may start.
    private static readonly string[] s_games = ["music/cooking", "music/crafting", "music/fishing", "music/work"];

    // Music that the current cutscene plays. Null is silence.
    private readonly HashSet<Sound?> _chosen = [];
    private CutsceneGraph? _last;
    private bool _isAfterwards;

    private static AudioSystem Audio => SystemLocator.AudioSystem;
    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    private static string Heard => Audio.Theme.IsPaused ? "silence" : $"{Audio.Theme.Sound}";

    protected override void OnEnable() => Scenes.CutsceneStarted += HearBefore;
    protected override void OnDisable() => Scenes.CutsceneStarted -= HearBefore;

    protected override void OnUpdate()
    {
        if (Scenes.Playback is { } scene) HearScene(scene);
        else if (_isAfterwards && !GLOBAL.App.IsInFlow)
        {
            _isAfterwards = false;
            Assert.True(GLOBAL.InMainMenu || IsSceneMusic, $"Wrong music after {_last}: {Heard}.");
        }
    }

    /// <summary>Whether the music suits the place. Outdoors at night none is defined, and the previous music may continue.</summary>
    private static bool IsSceneMusic => Audio.IsSceneMusic || GLOBAL.SoundLibrary.MusicNow is null;

    private void HearBefore()
    {
        _chosen.Clear();
        (_last, _isAfterwards) = (null, true);
        Assert.True(IsSceneMusic, $"Wrong music before a cutscene in {GLOBAL.CurrentScene}: {Heard}.");
    }

    private void HearScene(CutscenePlayback scene)
    {
        if (scene.Scene != _last) Expect((_last = scene.Scene).Script!.Parts.Values);
        bool isChosen = _chosen.Contains(Audio.Theme.IsPaused ? null : Audio.Theme.Sound);
        Assert.True(IsSceneMusic || isChosen, $"Wrong music in {scene.Scene}, line {scene.Line}: {Heard}.");
    }

    private void Expect(IEnumerable<CutsceneNode> steps)
    {
        foreach (CutsceneNode step in steps)
        {
            if (step is PlaySound music) _chosen.Add(music.Target);
            else if (step is PlaySoundFrom later) _chosen.Add(later.Target);
            else if (step is StopMusic) _chosen.Add(null);
            else if (step.GetType().Name == "TutorialNode") _chosen.UnionWith([null, .. s_games.Select(Stage.Sounds.Get)]);
            Expect(step.ChildNodes);
        }
    }
}
