using System.Collections;
using System.Numerics;
using actor;
using audio;
using core;
using item;
using player;
using userInterface;

namespace minigame;

/// <summary>
/// The fishing game: one cast, until the catch is landed or has escaped. <see cref="FishingBar"/> has the rules,
/// <see cref="FishingWater"/> and <see cref="FishingGauge"/> show it. The caller starts it by <see cref="Init"/> or
/// <see cref="InitTutorial"/>.
/// </summary>
public sealed class FishingMiniGame : MiniGameExecutor
{
    // Energy that the player character needs for a cast, and that the cast costs.
    private const int MinEnergy = 6, CastEnergy = 2;
    private const int BestRodQuality = (int)ItemQuality.Premium;
    private const float ResultCenterX = 1140;

    // Time between the bite and the first movement of the fish.
    private const float BiteSeconds = 0.6f;

    // How long the result is shown.
    private const float CaughtSeconds = 1.5f, LostSeconds = 1.4f;

    // Positions of the gauge, and of the hints about it.
    private static readonly Vector2 s_gaugePosition = new(1574, 0), s_gaugeCardPosition = new(800, 240);

    private readonly UITheme _theme;
    private readonly FishingData _data;
    private readonly BackButton _back;
    private Catch _currentCatch = null!;
    private FishingGauge _gauge = null!;
    private FishingWater _water = null!;
    private FishingHints _hints = null!;
    private HoldButton _pullButton = null!;
    private Action? _onTutorialDone;
    private SoundSource? _reelSound;
    private int _rodQuality;
    private bool _isOver;

    public FishingMiniGame(UITheme theme)
    {
        _theme = theme;
        _data = theme.Stage.Content.Get<FishingData>(FishingData.AssetName);
        _back = new BackButton(theme, QuitFishing);
    }

    /// <summary>Rules and state of the current catch.</summary>
    public FishingBar Bar { get; private set; } = null!;

    /// <summary>Whether the game has started, after the screen has faded in.</summary>
    public bool HasBegun { get; private set; }

    private bool IsTutorial => _onTutorialDone is not null;

    private bool IsFirstTime => _data.active.Get() is { Encounter: not 1 };

    /// <summary>Starts the game.</summary>
    /// <param name="water">Where the player fishes.</param>
    /// <param name="rodQuality">Quality of the fishing rod.</param>
    public void Init(FishListContainer water, int rodQuality)
    {
        _rodQuality = rodQuality;
        int level = GLOBAL.Player.GetSkillLevel(SkillType.Fishing).level;
        _currentCatch = Catch.PickRandom(water, rodQuality, level, mustBeFish: IsFirstTime || IsTutorial, Stage.Random);
        Bar = new FishingBar(_data, _currentCatch, Stage.Random.Range(0, int.MaxValue)) { IsForgiving = IsTutorial };
        _water = new FishingWater(_theme, water, rodQuality);
        _gauge = new FishingGauge(_theme, Bar) { Anchor = Anchor.TopLeft, X = s_gaugePosition.X, Y = s_gaugePosition.Y };
        _pullButton = new HoldButton(_theme, _data.hold, _data.holdKey) { Name = "pull", X = 1579, Y = 796 };
        _hints = new FishingHints(_theme, _data.next);
        Children =
        [
            new ScreenPage { Children = [_water] },
            Rainfall.Drops(_theme.Stage.Pictures),
            new ScreenPage { Children = [_gauge, _pullButton, _hints] },
            _back,
        ];
        _water.Prepare();
        _water.UpdateFrame(Bar, isPulling: false, Stage.Now);
        Run(PlayGame());
    }

    /// <summary>Starts the game as a tutorial: the fish can't escape, and the player can't leave early.</summary>
    /// <param name="water">Where the player fishes.</param>
    /// <param name="rodQuality">Quality of the fishing rod.</param>
    /// <param name="onTutorialDone">Called when the mini-game has closed.</param>
    public void InitTutorial(FishListContainer water, int rodQuality, Action onTutorialDone)
    {
        _onTutorialDone = onTutorialDone;
        _back.IsVisible = false;
        Init(water, rodQuality);
    }

    /// <summary>Closes the mini-game. A fish that isn't landed yet is lost.</summary>
    public void QuitFishing()
    {
        StopCoroutines();
        if (IsTutorial) GLOBAL.App.QuitMiniGame(onlyUnload: true, onComplete: _onTutorialDone);
        else Quit();
    }

    protected override void OnStart() => SystemLocator.AudioSystem.PlayMusic(_data.minigameSong);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_isOver) return;

        if (Bar.IsTrial) Bar.Advance(Stage.DeltaSeconds, _pullButton.IsHeld);
        _pullButton.TurnReel(Stage.DeltaSeconds);
        _water.UpdateFrame(Bar, _pullButton.IsHeld, Stage.Now);
    }

    protected override void OnDisable()
    {
        _reelSound?.Stop();
        base.OnDisable();
    }

    private IEnumerator PlayGame()
    {
        yield return null; // the game is paused until the screen has faded in
        HasBegun = true;
        if (IsFirstTime) yield return ShowHints();
        else if (!IsTutorial && !TryCast()) // the first game and the tutorial need no energy
        {
            GLOBAL.SoundLibrary.staminaOut.PlaySound();
            ShowMessageRequest.Raise(_data.KamuTerlaluLelah, QuitFishing);
            yield break;
        }
        _data.bite.PlaySound();
        yield return Wait.Seconds(BiteSeconds);
        while (!Bar.IsCaught && !Bar.IsLost)
        {
            Bar.Advance(Stage.DeltaSeconds, _pullButton.IsHeld);
            UpdateReelSound();
            yield return null;
        }
        _reelSound?.Stop();
        _isOver = true;
        _back.IsVisible = false;
        _pullButton.IsEnabled = false;
        yield return Bar.IsCaught ? EndWithCatch() : EndWithoutCatch();
    }

    /// <summary>Uses energy for a cast. False if the player character has too little.</summary>
    private static bool TryCast()
    {
        if (GLOBAL.Player.Energy < MinEnergy) return false;

        GLOBAL.Player.Energy -= CastEnergy;
        return true;
    }

    private IEnumerator ShowHints()
    {
        _data.active.Add(1);
        Bar.IsTrial = true;
        HintTextEntry hints = _data.hintTextEntry;
        yield return _hints.Show(
            hints.inputText, _pullButton.Bounds, cardPosition: new Vector2(820, 742), pinPosition: new Vector2(1513, 901), isRound: true);

        Rect fishBounds = _gauge.FishBounds with { X = _gauge.FishBounds.X + s_gaugePosition.X };
        yield return _hints.Show(
            hints.fishText, fishBounds.Inset(-12), s_gaugeCardPosition, pinPosition: new Vector2(1500, fishBounds.Center.Y));

        Rect progressBounds = FishingGauge.ProgressBounds with { X = FishingGauge.ProgressBounds.X + s_gaugePosition.X };
        float progressY = progressBounds.Bottom - progressBounds.Height * Bar.CatchProgress;
        yield return _hints.Show(
            hints.progressText, progressBounds.Inset(-8), s_gaugeCardPosition, pinPosition: new Vector2(1870, progressY));

        _hints.IsVisible = false;
        Bar.IsTrial = false;
    }

    private void UpdateReelSound()
    {
        if (!Bar.IsFishInNet) _reelSound?.Stop();
        else if (_reelSound is not { IsPlaying: true }) _reelSound = GLOBAL.SoundLibrary.reelGain.PlaySound();
    }

    // The item goes into the bag before the animation, so that an interruption can't lose it.
    private IEnumerator EndWithCatch()
    {
        GLOBAL.SoundLibrary.cookingSuccess.PlaySound();
        _data.splash.PlaySound();
        IItem caughtItem = ItemDatabase.CreateItem(_currentCatch.Item, _currentCatch.Quality)!;
        SystemLocator.InventorySystem.AddItem(caughtItem);
        AddExperience();
        Element result = ShowResult(_data.caught, _data.RemarkOn(_currentCatch));
        yield return _water.ShowCatch(_currentCatch);
        yield return Wait.Seconds(CaughtSeconds);
        result.IsVisible = false; // the pop-up would cover only half of it
        string hint = _rodQuality < BestRodQuality ? Stage.Random.Pick(_data.hints) : "";
        UISystem.GetPopUp<PopUpGetItem>().Set(caughtItem, count: 1, QuitFishing, hint);
    }

    private IEnumerator EndWithoutCatch()
    {
        GLOBAL.SoundLibrary.cookingFail.PlaySound();
        AddExperience();
        ShowResult(_data.lost, _data.lostRemark, isFailure: true);
        _water.ShowEscape();
        yield return Wait.Seconds(LostSeconds);
        QuitFishing();
    }

    private Element ShowResult(string title, string remark, bool isFailure = false) => _water.Add(new Element
    {
        Width = Length.Fill,
        Height = Length.Fill,
        Children =
        [
            new ResultTitle(_theme, title, centerX: ResultCenterX, baselineY: 250, isFailure),
            new Remark(_theme, remark, centerX: ResultCenterX, y: 640),
        ],
    });

    /// <summary>Improves the fishing skill, whether the catch was landed or has escaped.</summary>
    private static void AddExperience() =>
        StatUpNotif.AddExpAndNotify(SkillType.Fishing, GLOBAL.Player.GetStatLevel(StatType.Intelligence).level + 2);
}
