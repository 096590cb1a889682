using System.Collections;
using actor;
using audio;
using core;
using item;
using localization;
using outfit;
using player;
using userInterface;

namespace minigame;

/// <summary>
/// Base class of cooking and crafting, in which the player makes an item from ingredients. The caller starts the game by
/// <see cref="SetRecipe"/> or <see cref="SetTutorial"/>. The first move uses up the ingredients. Before it, the player can leave, except
/// in a tutorial. From then on, the game lasts until the item is finished or spoiled, and both improve the skill. In a tutorial, and
/// when the player crafts for the first time, a failure leads to a new try instead.
/// </summary>
public abstract class MakingExecutor(MakingData data, SkillType skill) : MiniGameExecutor
{
    // Time in which the last move stays visible, such as an ingredient that flies into the pan.
    private const float LastMoveSeconds = 0.8f;
    private const float ResultSeconds = 2;

    // If the player can retry, the last of these failures counts as a success, since a story may need the item.
    private const int FailuresUntilHelp = 3;

    private MakingTutorial? _tutorial;
    private BackButton? _back;
    private bool _hasBegun;
    private bool _isFinished;
    private int _failures;

    /// <summary>What the player makes.</summary>
    public IRecipe Recipe { get; private set; } = null!;

    /// <summary>Called when the player makes the first move.</summary>
    public Action? Begun { get; set; }

    /// <summary>Whether a failure costs nothing: the player tries again with the same ingredients.</summary>
    protected bool CanRetry { get; set; }

    /// <summary>Whether the game is part of a tutorial, which the player can't leave.</summary>
    protected bool IsTutorial => _tutorial is not null;

    /// <summary>Starts the game, or a new try after a failure.</summary>
    public void SetRecipe(IRecipe recipe)
    {
        Recipe = recipe;
        _isFinished = false;
        Prepare();
        if (IsTutorial || _hasBegun) return;

        _back = new BackButton(Stage.Theme, Quit) { Anchor = BackButtonPosition.Anchor, Y = BackButtonPosition.Y };
        Children = [.. Children, _back];
    }

    /// <summary>Starts the game as a tutorial.</summary>
    public void SetTutorial(IRecipe recipe, MakingTutorial tutorial)
    {
        _tutorial = tutorial;
        CanRetry = true;
        SetRecipe(recipe);
    }

    /// <summary>Closes the mini-game and continues the tutorial.</summary>
    public void QuitTutorial()
    {
        if (GLOBAL.App.QuitMiniGame(onlyUnload: true, onComplete: _tutorial?.OnDone)) _tutorial = null;
    }

    protected override void OnStart()
    {
        SystemLocator.AudioSystem.PlayMusic(data.minigameSong);
        if (data.lastingSound is { } sound) Object.Add(new LoopingSound(sound));
    }

    /// <summary>Sets the game up for the <see cref="Recipe"/>. Called again before each new try.</summary>
    protected abstract void Prepare();

    /// <summary>Position of the back button on the left edge of the window.</summary>
    protected virtual (Anchor Anchor, float Y) BackButtonPosition => (Anchor.TopLeft, 28);

    /// <summary>Creates the result screen.</summary>
    /// <param name="isSuccess">Whether the player has succeeded.</param>
    /// <param name="resultItem">What the player gets: the item, or what has become of it after a failure.</param>
    /// <param name="remark">Comment on the result.</param>
    protected abstract MakingResult CreateResult(bool isSuccess, ItemData resultItem, string remark);

    /// <summary>Call at the player's first move. Does nothing after that, also in new tries.</summary>
    protected void Begin()
    {
        if (_hasBegun) return;

        _hasBegun = true;
        _back?.IsVisible = false;
        Begun?.Invoke();
    }

    /// <summary>
    /// Ends the game with a success or a failure, or only the current try if it has failed and <see cref="CanRetry"/> is set. Only the
    /// first call in each try counts.
    /// </summary>
    protected void SetFinish(bool isSuccess)
    {
        if (_isFinished) return;

        _isFinished = true;
        bool isHelped = CanRetry && !isSuccess && ++_failures == FailuresUntilHelp;
        if (isSuccess || isHelped) Run(Succeed());
        else Run(CanRetry ? TryAgain() : Fail());
    }

    /// <summary>Improves the skill. Intelligence and the worn clothes change the gain.</summary>
    protected void AddExperience()
    {
        int gain = GLOBAL.Player.GetStatLevel(StatType.Intelligence).level + 2 + SystemLocator.CostumeSystem.GetBonus(skill);
        StatUpNotif.AddExpAndNotify(skill, Math.Max(0, gain));
    }

    // The items go into the bag before the result is shown, so that an interruption can't lose them.
    private IEnumerator Succeed()
    {
        int level = GLOBAL.Player.GetSkillLevel(skill).level;
        ItemQuality quality = data.calculateQuality.GetQuality(Recipe.qualitys, level, Stage.Random);
        IItem newItem = ItemDatabase.CreateItem(Recipe.output, quality)!;
        SystemLocator.InventorySystem.AddItem(newItem);
        SystemLocator.InventorySystem.AddItem(Recipe.output, quality, Recipe.countOutput - 1);
        AddExperience();
        yield return ShowResult(isSuccess: true, Recipe.output, data.remarks[quality]);
        UISystem.GetPopUp<PopUpGetItem>().Set(newItem, Recipe.countOutput, ExitGame, Stage.Random.Pick(data.hints));
    }

    private IEnumerator Fail()
    {
        SystemLocator.InventorySystem.AddItem(data.itemFail, ItemQuality.Biasa, Recipe.countOutput);
        AddExperience();
        yield return ShowResult(isSuccess: false, data.itemFail, data.failedRemark);
        ShowMessageRequest.Raise($"{data.textGagal} {data.itemFail.Name} {Recipe.countOutput}x", ExitGame);
    }

    private IEnumerator TryAgain()
    {
        yield return ShowResult(isSuccess: false, data.itemFail, data.failedRemark);
        ShowMessageRequest.Raise(TranslationTracker.Retranslate(_tutorial?.FailureText ?? data.textCobaLagi), () => SetRecipe(Recipe));
    }

    private IEnumerator ShowResult(bool isSuccess, ItemData resultItem, string remark)
    {
        MakingResult result = CreateResult(isSuccess, resultItem, remark);
        PicturePreloader picturePreloader = Root.Add(new PicturePreloader { Children = [result] });
        yield return Wait.Seconds(LastMoveSeconds);
        picturePreloader.Clear();
        (isSuccess ? GLOBAL.SoundLibrary.cookingSuccess : GLOBAL.SoundLibrary.cookingFail).PlaySound();
        Children = [result];
        result.Reveal(Stage.Tweens);
        yield return Wait.Seconds(ResultSeconds);
    }

    private void ExitGame()
    {
        if (IsTutorial) QuitTutorial();
        else Quit();
    }
}
