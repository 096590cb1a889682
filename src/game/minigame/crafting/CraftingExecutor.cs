using System.Collections;
using audio;
using item;
using player;

namespace minigame;

/// <summary>
/// The crafting game: shows a sequence of tools, which the player repeats from memory. <see cref="CraftingGameplay"/> has the
/// rules, <see cref="Workbench"/> is its screen.
/// </summary>
public sealed class CraftingExecutor(CraftingData data) : MakingExecutor(data, SkillType.Crafting)
{
    // Pause before the first sequence.
    private const float FirstLookSeconds = 0.4f;

    // Delay after each tool of a sequence, while its note is heard.
    private const float NoteSeconds = 0.22f;
    private const float CheckSeconds = 0.1f;
    private const float SecondsBetween = 2;

    private Workbench _bench = null!;

    public CraftingGameplay Gameplay { get; private set; } = null!;

    /// <summary>Whether the player has never crafted before.</summary>
    private bool IsFirst => data.tutorial.Get() is { IsZero: true };

    protected override void OnStart()
    {
        base.OnStart();
        IsTutorial |= IsFirst;
    }

    protected override void Prepare()
    {
        Gameplay = new CraftingGameplay(data.SettingFor(Recipe.tierRecipe), Stage.Random);
        _bench = new Workbench(Stage, data, Recipe, PlayGame, Answer, ResetInput);
        Children = [_bench];
        Run(StartTurn(FirstLookSeconds));
    }

    protected override void OnFixedUpdate()
    {
        if (Gameplay.Advance(Stage.FixedSeconds)) PlayGame();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _bench.Show(Gameplay.CountdownLeft, Gameplay.CountdownLeft / data.SettingFor(Recipe.tierRecipe).time, Stage.Now);
    }

    protected override MakingResult CreateResult(bool isDone, ItemData thing, string remark) =>
        new Creation(Stage, data, thing.icon, Recipe.output.Name, isDone, remark);

    private IEnumerator StartTurn(float delay)
    {
        yield return Wait.Seconds(delay);
        Gameplay.StartTurn();
        _bench.LetHerLook(data.IngatBaikBaik, isTimed: Gameplay.CountdownLeft > 0);
        for (int i = 0; i < Gameplay.AutoOrder.Count && !Gameplay.IsAnswering; i++)
        {
            _bench.Tray.Put(i, Gameplay.AutoOrder[i]);
            data.iconCraft[Gameplay.AutoOrder[i]].note.PlaySound();
            yield return Wait.Seconds(NoteSeconds);
        }
    }

    private void PlayGame()
    {
        if (IsFirst) data.tutorial.Add(1);
        Begin();
        Gameplay.PlayGame();
        _bench.LetHerAnswer(data.BuatUlang);
    }

    private void ResetInput()
    {
        Gameplay.ResetInput();
        _bench.Tray.Empty();
    }

    private void Answer(int tool)
    {
        if (!Gameplay.IsAnswering) return;

        _bench.Tray.Put(Gameplay.Answers, tool);
        _bench.Hammer();
        data.iconCraft[tool].note.PlaySound();
        if (Gameplay.Input(tool)) Run(CheckOrder());
    }

    private IEnumerator CheckOrder()
    {
        _bench.PutToolsAway();
        _bench.Say("");
        for (int i = 0; i < Gameplay.AutoOrder.Count; i++)
        {
            yield return Wait.Seconds(CheckSeconds);
            _bench.Tray.Check(i, Gameplay.AnswerAt(i) == Gameplay.AutoOrder[i]);
        }
        _bench.Cat.Look = Gameplay.IsRight ? CatLook.Happy : CatLook.Shock;
        if (Gameplay.IsRight) _bench.Say($"{data.KamuBerhasil} ({Gameplay.CurrentPlay}/{data.SettingFor(Recipe.tierRecipe).totalPlay})");
        if (Gameplay.IsRight && !Gameplay.IsLast) yield return StartTurn(SecondsBetween);
        else SetFinish(Gameplay.IsRight);
    }
}
