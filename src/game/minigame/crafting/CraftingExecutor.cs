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
    private const float StartDelaySeconds = 0.4f;

    // Delay after each tool of a sequence, while its note is heard.
    private const float NoteSeconds = 0.22f;

    // Delay before each tool of the answer is marked as right or wrong.
    private const float CheckSeconds = 0.1f;

    // Pause after a correct answer, before the next sequence.
    private const float PauseSeconds = 2;

    private Workbench _workbench = null!;

    public CraftingGameplay Gameplay { get; private set; } = null!;

    /// <summary>Whether the player has never crafted before. <see cref="PlayGame"/> changes the fact at the first sequence.</summary>
    private bool IsFirstTime => data.tutorial.Get() is { IsZero: true };

    protected override void OnStart()
    {
        base.OnStart();
        CanRetry |= IsFirstTime;
    }

    protected override void Prepare()
    {
        Gameplay = new CraftingGameplay(data.SettingFor(Recipe.tierRecipe), Stage.Random);
        _workbench = new Workbench(Stage, data, Recipe, PlayGame, SelectTool, ResetInput);
        Children = [_workbench];
        Run(StartTurn(StartDelaySeconds));
    }

    protected override void OnFixedUpdate()
    {
        bool isTimeUp = Gameplay.Advance(Stage.FixedSeconds);
        if (isTimeUp) PlayGame();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _workbench.UpdateFrame(Gameplay.SecondsLeft, Gameplay.RemainingFraction, Stage.Now);
    }

    protected override MakingResult CreateResult(bool isSuccess, ItemData resultItem, string remark) =>
        new CraftingResult(Stage, data, resultItem.icon, Recipe.output.Name, isSuccess, remark);

    private IEnumerator StartTurn(float delay)
    {
        yield return Wait.Seconds(delay);
        Gameplay.StartTurn();
        _workbench.BeginMemorizing(data.IngatBaikBaik, isTimed: Gameplay.SecondsLeft > 0);
        for (int i = 0; i < Gameplay.Sequence.Count && !Gameplay.IsAnswering; i++)
        {
            _workbench.Tray.ShowTool(i, Gameplay.Sequence[i]);
            data.iconCraft[Gameplay.Sequence[i]].note.PlaySound();
            yield return Wait.Seconds(NoteSeconds);
        }
    }

    /// <summary>Lets the player repeat the sequence.</summary>
    private void PlayGame()
    {
        if (IsFirstTime) data.tutorial.Add(1);
        Begin();
        Gameplay.PlayGame();
        _workbench.BeginAnswering(data.BuatUlang);
    }

    private void ResetInput()
    {
        Gameplay.ResetInput();
        _workbench.Tray.Empty();
    }

    private void SelectTool(int tool)
    {
        if (!Gameplay.IsAnswering) return;

        _workbench.Tray.ShowTool(Gameplay.Answer.Count, tool);
        _workbench.Hammer();
        data.iconCraft[tool].note.PlaySound();
        if (Gameplay.Input(tool)) Run(CheckOrder());
    }

    private IEnumerator CheckOrder()
    {
        _workbench.HideTools();
        _workbench.ShowText("");
        for (int i = 0; i < Gameplay.Sequence.Count; i++)
        {
            yield return Wait.Seconds(CheckSeconds);
            _workbench.Tray.ShowResult(i, Gameplay.Answer[i] == Gameplay.Sequence[i]);
        }
        _workbench.Cat.Look = Gameplay.IsCorrect ? CatLook.Happy : CatLook.Shock;
        string progress = $"{Gameplay.CurrentPlay}/{data.SettingFor(Recipe.tierRecipe).totalPlay}";
        if (Gameplay.IsCorrect) _workbench.ShowText($"{data.KamuBerhasil} ({progress})");
        if (Gameplay.IsCorrect && !Gameplay.IsLastTurn) yield return StartTurn(PauseSeconds);
        else SetFinish(Gameplay.IsCorrect);
    }
}
