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
/// A game in which she makes something of what she has brought along. Whoever opens it hands over the <see cref="IRecipe"/>.
/// She may go back as long as she has not begun. From then on what goes in is used up, and she stays until it is done or spoilt:
/// either way she has learnt something.
/// </summary>
public abstract class MakingExecutor(MakingData data, SkillType skill) : MiniGameExecutor
{
    // What she did last has to be seen first: something flies into the pan.
    private const float LastMoveSeconds = 0.8f;
    private const float EndingSeconds = 2;

    // Whoever finds it hard has somebody beside her who has done it before: the story waits for this dish.
    private const int MostMisses = 3;

    private MakingLesson? _lesson;
    private BackButton? _back;
    private bool _hasBegun;
    private bool _isFinished;
    private int _misses;

    public IRecipe Recipe { get; private set; } = null!;

    /// <summary>Runs when she begins.</summary>
    public Action? Begun { get; set; }

    /// <summary>It costs her nothing when it goes wrong: she begins anew with the same things.</summary>
    protected bool IsTutorial { get; set; }

    public void SetRecipe(IRecipe recipe)
    {
        Recipe = recipe;
        _isFinished = false;
        Prepare();
        if (_lesson is not null || _hasBegun) return;

        _back = new BackButton(Stage.Kit, Quit) { Anchor = BackPlace.Anchor, Y = BackPlace.Y };
        Children = [.. Children, _back];
    }

    /// <summary>The same as a lesson.</summary>
    /// <param name="recipe">What she makes.</param>
    /// <param name="lesson">Which lesson it is.</param>
    public void SetTutorial(IRecipe recipe, MakingLesson lesson)
    {
        _lesson = lesson;
        IsTutorial = true;
        SetRecipe(recipe);
    }

    /// <summary>She goes back, and the lesson goes on.</summary>
    public void QuitTutorial()
    {
        if (GLOBAL.App.QuitMiniGame(onlyUnload: true, onComplete: _lesson?.OnDone)) _lesson = null;
    }

    protected override void OnStart()
    {
        SystemLocator.AudioSystem.PlayMusic(data.minigameSong);
        if (data.lastingSound is { } sound) Object.Add(new LastingSound(sound));
    }

    /// <summary>Puts everything in its place for the <see cref="Recipe"/>, also for another try.</summary>
    protected abstract void Prepare();

    /// <summary>Where on the left edge of the window she can go back before she begins.</summary>
    protected virtual (Anchor Anchor, float Y) BackPlace => (Anchor.TopLeft, 28);

    /// <summary>Has drawn how it turned out.</summary>
    /// <param name="isDone">Whether it is what she wanted.</param>
    /// <param name="thing">What she has now.</param>
    /// <param name="remark">What everybody says about it.</param>
    protected abstract Ending MakeEnding(bool isDone, ItemData thing, string remark);

    /// <summary>She has made her first move. Those of another try do not count.</summary>
    protected void Begin()
    {
        if (_hasBegun) return;

        _hasBegun = true;
        _back?.IsVisible = false;
        Begun?.Invoke();
    }

    /// <summary>It is done, or spoilt. Only the first word counts.</summary>
    protected void SetFinish(bool isDone)
    {
        if (_isFinished) return;

        _isFinished = true;
        bool isHelped = IsTutorial && !isDone && ++_misses == MostMisses;
        Run(isDone || isHelped ? Succeed() : IsTutorial ? LetHerTryAgain() : Fail());
    }

    /// <summary>Each thing that she makes teaches her something. A clever head and the right clothes help.</summary>
    protected void Learn()
    {
        int gain = GLOBAL.Player.GetStatLevel(StatType.Intelligence).level + 2 + SystemLocator.CostumeSystem.GetBonus(skill);
        StatUpNotif.Teach(skill, Math.Max(0, gain));
    }

    // She gets it before she sees it: whatever happens meanwhile, it is hers.
    private IEnumerator Succeed()
    {
        int level = GLOBAL.Player.GetSkillLevel(skill).level;
        ItemQuality quality = data.calculateQuality.GetQuality(Recipe.qualitys, level, Stage.Chance);
        IItem made = ItemDatabase.CreateItem(Recipe.output, quality)!;
        SystemLocator.InventorySystem.AddItem(made);
        SystemLocator.InventorySystem.AddItem(Recipe.output, quality, Recipe.countOutput - 1);
        Learn();
        yield return End(isDone: true, Recipe.output, data.remarks[quality]);
        UISystem.GetPopUp<PopUpGetItem>().Set(made, Recipe.countOutput, Leave, Stage.Chance.Pick(data.hints));
    }

    private IEnumerator Fail()
    {
        SystemLocator.InventorySystem.AddItem(data.itemFail, ItemQuality.Biasa, Recipe.countOutput);
        Learn();
        yield return End(isDone: false, data.itemFail, data.failedRemark);
        ShowMessageRequest.Raise($"{data.textGagal} {data.itemFail.Name} {Recipe.countOutput}x", Leave);
    }

    private IEnumerator LetHerTryAgain()
    {
        yield return End(isDone: false, data.itemFail, data.failedRemark);
        ShowMessageRequest.Raise(Spoken.Anew(_lesson?.Missed ?? data.textCobaLagi), () => SetRecipe(Recipe));
    }

    private IEnumerator End(bool isDone, ItemData thing, string remark)
    {
        Ending ending = MakeEnding(isDone, thing, remark);
        Rehearsal rehearsal = Root.Add(new Rehearsal { Children = [ending] });
        yield return Wait.Seconds(LastMoveSeconds);
        rehearsal.Clear();
        (isDone ? GLOBAL.SoundLibrary.cookingSuccess : GLOBAL.SoundLibrary.cookingFail).PlaySound();
        Children = [ending];
        ending.Uncover(Stage.Tweens);
        yield return Wait.Seconds(EndingSeconds);
    }

    private void Leave()
    {
        if (_lesson is null) Quit();
        else QuitTutorial();
    }
}
