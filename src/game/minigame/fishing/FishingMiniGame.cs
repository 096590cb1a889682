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
    private const int LeastEnergy = 6, CastEnergy = 2;
    private const int BestRod = (int)ItemQuality.Premium;

    // Time between the bite and the first movement of the fish.
    private const float BiteSeconds = 0.6f;
    private const float GladSeconds = 1.5f, SadSeconds = 1.4f;

    private static readonly Vector2 s_gauge = new(1574, 0);

    private readonly UITheme _theme;
    private readonly FishingData _data;
    private readonly BackButton _back;
    private Catch _thing = null!;
    private FishingGauge _gauge = null!;
    private FishingWater _water = null!;
    private FishingHints _hints = null!;
    private HoldButton _pull = null!;
    private Action? _onTutorialDone;
    private SoundSource? _reel;
    private int _rodQuality;
    private bool _isOver;

    public FishingMiniGame(UITheme theme)
    {
        _theme = theme;
        _data = theme.Stage.Content.Get<FishingData>(FishingData.Only);
        _back = new BackButton(theme, QuitFishing);
    }

    /// <summary>Rules and state of the current catch.</summary>
    public FishingBar Bar { get; private set; } = null!;

    /// <summary>Whether the game has started, after the screen has faded in.</summary>
    public bool IsBegun { get; private set; }

    private bool IsTutorial => _onTutorialDone is not null;

    private bool IsFirstTime => _data.active.Get() is { Encounter: not 1 };

    public void Init(FishListContainer water, int rodQuality)
    {
        _rodQuality = rodQuality;
        int level = GLOBAL.Player.GetSkillLevel(SkillType.Fishing).level;
        _thing = Catch.Draw(water, rodQuality, level, mustBeFish: IsFirstTime || IsTutorial, Stage.Random);
        Bar = new FishingBar(_data, _thing, Stage.Random.Range(0, int.MaxValue)) { IsForgiving = IsTutorial };
        _water = new FishingWater(_theme, water, rodQuality);
        _gauge = new FishingGauge(_theme, Bar) { Anchor = Anchor.TopLeft, X = s_gauge.X, Y = s_gauge.Y };
        _pull = new HoldButton(_theme, _data.hold, _data.holdKey) { Name = "pull", X = 1579, Y = 796 };
        _hints = new FishingHints(_theme, _data.next);
        Children =
        [
            new ScreenPage { Children = [_water] },
            Rainfall.Drops(_theme.Stage.Pictures),
            new ScreenPage { Children = [_gauge, _pull, _hints] },
            _back,
        ];
        _water.Prepare();
        _water.Follow(Bar, isPulling: false, Stage.Now);
        Run(Fish());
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
        StopRoutines();
        if (IsTutorial) GLOBAL.App.QuitMiniGame(onlyUnload: true, onComplete: _onTutorialDone);
        else Quit();
    }

    protected override void OnStart() => SystemLocator.AudioSystem.PlayMusic(_data.minigameSong);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_isOver) return;

        if (Bar.IsTrial) Bar.Advance(Stage.DeltaSeconds, _pull.IsHeld);
        _pull.Turn(Stage.DeltaSeconds);
        _water.Follow(Bar, _pull.IsHeld, Stage.Now);
    }

    protected override void OnDisable()
    {
        _reel?.Stop();
        base.OnDisable();
    }

    private IEnumerator Fish()
    {
        yield return null; // also waits while the fade covers it
        IsBegun = true;
        if (IsFirstTime) yield return Explain();
        else if (!IsTutorial && !Cast())
        {
            GLOBAL.SoundLibrary.staminaOut.PlaySound();
            ShowMessageRequest.Raise(_data.KamuTerlaluLelah, QuitFishing);
            yield break;
        }
        _data.bite.PlaySound();
        yield return Wait.Seconds(BiteSeconds);
        while (!Bar.IsCaught && !Bar.IsLost)
        {
            Bar.Advance(Stage.DeltaSeconds, _pull.IsHeld);
            SoundReel();
            yield return null;
        }
        _reel?.Stop();
        _isOver = true;
        _back.IsVisible = _pull.IsEnabled = false;
        yield return Bar.IsCaught ? Land() : Lose();
    }

    /// <summary>Uses energy for a cast. False if the player character has too little.</summary>
    private static bool Cast()
    {
        if (GLOBAL.Player.Energy < LeastEnergy) return false;

        GLOBAL.Player.Energy -= CastEnergy;
        return true;
    }

    private IEnumerator Explain()
    {
        _data.active.Add(1);
        Bar.IsTrial = true;
        HintTextEntry hints = _data.hintTextEntry;
        yield return _hints.Show(hints.inputText, _pull.Place, new Vector2(820, 742), new Vector2(1513, 901), isRound: true);
        Rect fish = _gauge.FishPlace with { X = _gauge.FishPlace.X + s_gauge.X };
        yield return _hints.Show(hints.fishText, fish.Inset(-12), new Vector2(800, 240), new Vector2(1500, fish.Middle.Y));
        Rect progress = FishingGauge.ProgressPlace with { X = FishingGauge.ProgressPlace.X + s_gauge.X };
        var top = new Vector2(1870, progress.Bottom - progress.Height * Bar.CatchProgress);
        yield return _hints.Show(hints.progressText, progress.Inset(-8), new Vector2(800, 240), top);
        _hints.IsVisible = Bar.IsTrial = false;
    }

    private void SoundReel()
    {
        if (!Bar.IsInside) _reel?.Stop();
        else if (_reel is not { IsPlaying: true }) _reel = GLOBAL.SoundLibrary.reelGain.PlaySound();
    }

    // The item goes into the bag before the animation, so that an interruption can't lose it.
    private IEnumerator Land()
    {
        GLOBAL.SoundLibrary.cookingSuccess.PlaySound();
        _data.splash.PlaySound();
        IItem prize = ItemDatabase.CreateItem(_thing.Item, _thing.Quality)!;
        SystemLocator.InventorySystem.AddItem(prize);
        Learn();
        Element words = Say(_data.caught, _data.RemarkOn(_thing));
        yield return _water.Land(_thing);
        yield return Wait.Seconds(GladSeconds);
        words.IsVisible = false; // the pop-up would cover only half of it
        string hint = _rodQuality < BestRod ? Stage.Random.Pick(_data.hints) : "";
        UISystem.GetPopUp<PopUpGetItem>().Set(prize, 1, QuitFishing, hint);
    }

    private IEnumerator Lose()
    {
        GLOBAL.SoundLibrary.cookingFail.PlaySound();
        Learn();
        Say(_data.lost, _data.lostRemark, isBad: true);
        _water.Release();
        yield return Wait.Seconds(SadSeconds);
        QuitFishing();
    }

    private Element Say(string word, string remark, bool isBad = false) => _water.Add(new Element
    {
        Width = Length.Fill,
        Height = Length.Fill,
        Children = [new ResultTitle(_theme, word, 1140, 250, isBad), new Remark(_theme, remark, 1140, y: 640)],
    });

    /// <summary>Improves the fishing skill, whether the catch was landed or has escaped.</summary>
    private static void Learn() =>
        StatUpNotif.Teach(SkillType.Fishing, GLOBAL.Player.GetStatLevel(StatType.Intelligence).level + 2);
}
