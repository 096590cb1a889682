using System.Collections;
using actor;
using core;
using environment;
using userInterface;

namespace cutscene;

/// <summary>
/// A task of the player in the middle of a cutscene: gives the player control, with a banner that says what to do. All doors are
/// locked, except the one set by <see cref="OpenDoor"/>. Dispose takes the control back.
/// </summary>
internal sealed class PlayerTask : IDisposable
{
    private const float FadeSeconds = 0.2f, ClearSeconds = 1;

    private readonly CutscenePlayback _playback;
    private readonly CutscenePawn _player;
    private readonly float _previousSpeed;
    private SceneData? _openPlace;
    private Action? _onEnter;

    /// <param name="playback">The cutscene, which waits meanwhile.</param>
    /// <param name="texts">The banner, and the text at locked doors.</param>
    public PlayerTask(CutscenePlayback playback, TutorialLines texts)
    {
        _playback = playback;
        Texts = texts.FillIn(playback);
        _player = playback.Pawns.Spawn(GLOBAL.Player);
        _player.Show();
        _previousSpeed = _player.Locomotion.Speed;
        _player.Locomotion.Speed = GLOBAL.DefaultWalkSpeed;
        SystemLocator.UISystem.CloseAllPanels();
        GLOBAL.CameraRig.SetFocus(_player.Transform);
        playback.IsTaskSkipped = false;
        playback.Screen.LetsTapsThrough = true;
        SystemLocator.InputService.Enable();
        Banner = Texts.Banner ?? "";
    }

    public TutorialLines Texts { get; }

    /// <summary>Text of the current task. An empty text hides the banner.</summary>
    public string Banner
    {
        private get;
        set => _playback.Screen.SetBannerText(field = value);
    }

    /// <summary>Unlocks the door to this place. It calls <paramref name="onEnter"/> instead of loading the place.</summary>
    public void OpenDoor(SceneData to, Action onEnter)
    {
        _openPlace = to;
        _onEnter = onEnter;
    }

    /// <summary>
    /// Lets the player play until the condition holds, or until a test has set <see cref="CutscenePlayback.IsTaskSkipped"/>.
    /// </summary>
    public IEnumerator Play(Func<bool> until)
    {
        if (_playback.Screen.IsCovered) yield return _playback.Screen.ClearScreen(ClearSeconds);
        yield return GLOBAL.App.GivePlayerControl(() =>
        {
            UpdateDoors(); // a mini-game may have reloaded the place
            return until() || _playback.IsTaskSkipped;
        });
    }

    /// <summary>Loads the place behind a door, where the player can go on with the task.</summary>
    /// <param name="place">The place behind the door.</param>
    /// <param name="staysBlack">Whether the screen stays black, because the task ends there and the cutscene goes on.</param>
    public IEnumerator LoadPlace(SceneData place, bool staysBlack)
    {
        StopPlayer();
        yield return SystemLocator.SceneLoader.FadeOut(FadeSeconds);
        _playback.Pawns.ClearStage();
        yield return GLOBAL.App.LoadPlace(place);
        yield return SceneLoader.WaitForPictures();
        if (staysBlack) yield return _playback.Screen.SetBlack(time: 0);
        yield return SystemLocator.SceneLoader.FadeIn(FadeSeconds);
        SystemLocator.InputService.Enable();
    }

    public void Dispose()
    {
        StopPlayer();
        foreach (PlaceDoor door in GLOBAL.CurrentScene.doors) GetGate(door)?.ResetCutsceneLock();
        SystemLocator.UISystem.CloseAllPanels();
        Banner = "";
        _playback.Screen.LetsTapsThrough = false;
        _player.Locomotion.Speed = _previousSpeed;
    }

    private void StopPlayer()
    {
        SystemLocator.InputService.Disable();
        _player.Locomotion.Stop();
    }

    private void UpdateDoors()
    {
        foreach (PlaceDoor door in GLOBAL.CurrentScene.doors)
        {
            if (door.to == _openPlace) GetGate(door)?.UnlockByCutscene(_onEnter!);
            else GetGate(door)?.LockByCutscene(Texts.LockedDoorText ?? Banner, asPlayer: Texts.LockedDoorText is not null);
        }
    }

    private static SceneGate? GetGate(PlaceDoor door) => SystemLocator.EnvironmentSystem.GetGate(door.to);
}
