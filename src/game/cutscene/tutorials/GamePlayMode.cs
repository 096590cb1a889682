using System.Collections;
using actor;
using core;
using environment;
using userInterface;

namespace cutscene;

/// <summary>
/// Gives the player control in the middle of a cutscene, with a banner that states the task. All doors are locked, except the one
/// set by <see cref="OpenDoor"/>. Dispose takes the control back.
/// </summary>
internal sealed class GamePlayMode : IDisposable
{
    private const float FadeSeconds = 0.2f, ClearSeconds = 1;

    private readonly CutscenePlayback _scene;
    private readonly CutscenePawn _player;
    private readonly float _speed;
    private SceneData? _goal;
    private Action? _onEnter;

    /// <param name="scene">The cutscene, which waits meanwhile.</param>
    /// <param name="words">Texts for the player.</param>
    public GamePlayMode(CutscenePlayback scene, TutorialLines words)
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

    public TutorialLines Words { get; }

    /// <summary>Text of the current task. An empty text hides the banner.</summary>
    public string Banner
    {
        private get;
        set => _scene.Screen.SetBannerText(field = value);
    }

    /// <summary>Unlocks the door to this place. It calls <paramref name="onEnter"/> instead of loading the place.</summary>
    public void OpenDoor(SceneData to, Action onEnter) => (_goal, _onEnter) = (to, onEnter);

    /// <summary>Lets the player play until the condition holds.</summary>
    public IEnumerator Play(Func<bool> until)
    {
        if (_scene.Screen.IsCovered) yield return _scene.Screen.ClearScreen(ClearSeconds);
        yield return GLOBAL.App.LetHerPlay(() =>
        {
            KeepDoors(); // a mini-game may have reloaded the place
            return until() || _scene.IsDoneForHer;
        });
    }

    /// <summary>Loads the place behind a door, and gives the player control there.</summary>
    /// <param name="place">The place to load.</param>
    /// <param name="isBlack">Whether the screen stays black, because the cutscene goes on there.</param>
    public IEnumerator Change(SceneData place, bool isBlack)
    {
        StandStill();
        yield return SystemLocator.SceneLoader.FadeOut(FadeSeconds);
        _scene.Pawns.Empty();
        yield return GLOBAL.App.LoadPlace(place);
        yield return SceneLoader.WaitForPictures();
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
