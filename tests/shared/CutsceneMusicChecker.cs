using audio;
using core;
using cutscene;
using environment;

namespace shared;

/// <summary>
/// Checks the music around each cutscene: before and after it that of the place, during it the same or what the cutscene has
/// chosen. Anything else fails the test.
/// </summary>
public sealed class CutsceneMusicChecker : Component
{
    // Music of the mini-games that a tutorial may start.
    private static readonly string[] s_miniGameMusic = ["music/cooking", "music/crafting", "music/fishing", "music/work"];

    // Music that the current cutscene plays. Null is silence.
    private readonly HashSet<Sound?> _cutsceneMusic = [];
    private CutsceneGraph? _lastCutscene;
    private bool _isCheckPending;

    private static AudioSystem Audio => SystemLocator.AudioSystem;
    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    private static string CurrentMusic => Audio.Theme.IsPaused ? "silence" : $"{Audio.Theme.Sound}";

    protected override void OnEnable() => Cutscenes.CutsceneStarted += CheckMusicBefore;
    protected override void OnDisable() => Cutscenes.CutsceneStarted -= CheckMusicBefore;

    protected override void OnUpdate()
    {
        if (Cutscenes.Playback is { } playback) CheckMusicDuring(playback);
        else if (_isCheckPending && !GLOBAL.App.IsInFlow)
        {
            _isCheckPending = false;
            Assert.True(GLOBAL.InMainMenu || IsPlaceMusic, $"Wrong music after {_lastCutscene}: {CurrentMusic}.");
        }
    }

    /// <summary>Whether the music suits the place. Outdoors at night none is defined, and the previous music may continue.</summary>
    private static bool IsPlaceMusic => Audio.IsSceneMusic || GLOBAL.SoundLibrary.MusicNow is null;

    private void CheckMusicBefore()
    {
        _cutsceneMusic.Clear();
        _lastCutscene = null;
        _isCheckPending = true;
        Assert.True(IsPlaceMusic, $"Wrong music before a cutscene in {GLOBAL.CurrentScene}: {CurrentMusic}.");
    }

    private void CheckMusicDuring(CutscenePlayback playback)
    {
        if (playback.Cutscene != _lastCutscene)
        {
            _lastCutscene = playback.Cutscene;
            AddCutsceneMusic(playback.Cutscene.Script!.Parts.Values);
        }
        bool isCutsceneMusic = _cutsceneMusic.Contains(Audio.Theme.IsPaused ? null : Audio.Theme.Sound);
        Assert.True(IsPlaceMusic || isCutsceneMusic, $"Wrong music in {playback.Cutscene}, line {playback.Line}: {CurrentMusic}.");
    }

    private void AddCutsceneMusic(IEnumerable<CutsceneNode> steps)
    {
        foreach (CutsceneNode step in steps)
        {
            if (step is PlaySound playSound) _cutsceneMusic.Add(playSound.Target);
            else if (step is PlaySoundFrom playSoundFrom) _cutsceneMusic.Add(playSoundFrom.Target);
            else if (step is StopMusic) _cutsceneMusic.Add(null);
            else if (step.GetType().Name == "TutorialNode") _cutsceneMusic.UnionWith([null, .. s_miniGameMusic.Select(Stage.Sounds.Get)]);
            AddCutsceneMusic(step.ChildNodes);
        }
    }
}
