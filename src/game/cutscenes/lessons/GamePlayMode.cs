using System.Collections;
using actor;
using core;
using environment;
using userInterface;

namespace cutscene;

/// <summary>
/// She has her hands free in the middle of a scene, with a banner that says what she is to do. When this is disposed, all is
/// as it was before. Doors stay shut meanwhile and tell her so, but for the one that she is asked to open.
/// </summary>
internal sealed class GamePlayMode : IDisposable
{
    private const float FadeSeconds = 0.2f, ClearSeconds = 1;

    private readonly Performance _scene;
    private readonly CutscenePawn _player;
    private readonly float _speed;
    private SceneData? _goal;
    private Action? _onEnter;

    /// <param name="scene">Waits meanwhile.</param>
    /// <param name="words">What she reads.</param>
    public GamePlayMode(Performance scene, LessonWords words)
    {
        (_scene, Words) = (scene, words.FillIn(scene));
        _player = scene.Pawns.Spawn(GLOBAL.Player);
        _player.Show();
        _speed = _player.Locomotion.Speed;
        _player.Locomotion.Speed = GLOBAL.DefaultWalkSpeed;
        SystemLocator.UISystem.CloseAllPanels();
        GLOBAL.CameraRig.SetFocus(_player.Transform);
        scene.IsDoneForHer = false;
        scene.Screen.LetsHerPlay = true;
        SystemLocator.InputService.Enable();
        Banner = Words.Banner ?? "";
    }

    public LessonWords Words { get; }

    /// <summary>What she is to do now.</summary>
    public string Banner
    {
        private get;
        set => _scene.Screen.SetBannerText(field = value);
    }

    /// <summary>This door of the place where she is does not take her through: it runs this instead, once.</summary>
    public void OpenDoor(SceneData to, Action onEnter) => (_goal, _onEnter) = (to, onEnter);

    /// <summary>She plays until this holds, and sees what she does.</summary>
    public IEnumerator Play(Func<bool> until)
    {
        if (_scene.Screen.IsCovered) yield return _scene.Screen.ClearScreen(ClearSeconds);
        yield return GLOBAL.App.LetHerPlay(() =>
        {
            KeepDoors(); // the place may have been away for a mini-game
            return until() || _scene.IsDoneForHer;
        });
    }

    /// <summary>She has gone through a door. When she sees the place behind it, she has her hands free again.</summary>
    /// <param name="place">Where she comes to.</param>
    /// <param name="isBlack">Whether the scene goes on there before she sees anything.</param>
    public IEnumerator Change(SceneData place, bool isBlack)
    {
        StandStill();
        yield return SystemLocator.SceneLoader.FadeOut(FadeSeconds);
        _scene.Pawns.Empty();
        yield return GLOBAL.App.PutUp(place);
        yield return SceneLoader.Settle();
        if (isBlack) yield return _scene.Screen.SetBlack(time: 0);
        yield return SystemLocator.SceneLoader.FadeIn(FadeSeconds);
        SystemLocator.InputService.Enable();
    }

    public void Dispose()
    {
        StandStill();
        foreach (PlaceDoor door in GLOBAL.CurrentScene.doors) GateTo(door)?.FreeFromCutscene();
        SystemLocator.UISystem.CloseAllPanels();
        Banner = "";
        _scene.Screen.LetsHerPlay = false;
        _player.Locomotion.Speed = _speed;
    }

    private void StandStill()
    {
        SystemLocator.InputService.Disable();
        _player.Locomotion.Stop();
    }

    private void KeepDoors()
    {
        foreach (PlaceDoor door in GLOBAL.CurrentScene.doors)
        {
            if (door.to == _goal) GateTo(door)?.UnlockByCutscene(_onEnter!);
            else GateTo(door)?.LockByCutscene(Words.Doors ?? Banner, asPlayer: Words.Doors is not null);
        }
    }

    private static SceneGate? GateTo(PlaceDoor door) => SystemLocator.EnvironmentSystem.GetGate(door.to);
}
