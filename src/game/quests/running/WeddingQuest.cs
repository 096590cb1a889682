using core;
using cutscene;
using economy;
using environment;
using localization;
using relation;
using time;
using userInterface;

namespace quest;

/// <summary>She is engaged. As soon as she can pay for a feast, the next Sunday is her wedding.</summary>
public sealed class WeddingQuest(ScriptedQuest quest) : QuestInstance(quest)
{
    /// <summary>It is Sunday, and she would think that it is today. After midnight it is: she marries as soon as she has slept.</summary>
    public static bool IsAWeekAway => Date.Now.GetWeekday() is Weekday.Sun && Time.Now.IsAtOrAfter(Time._6AM);

    private static EconomySystem Economy => SystemLocator.EconomySystem;
    private static LocalizeString News => IsAWeekAway ? QuestTexts.ReadyToMarryNextSunday : QuestTexts.ReadyToMarry;

    public override void Begin()
    {
        base.Begin();
        Check();
    }

    protected override void Follow()
    {
        SetUp(() => Economy.WalletChanged += OnWalletChanged, () => Economy.WalletChanged -= OnWalletChanged);
        SetUp(() => GameEvents.DayStarted += Check, () => GameEvents.DayStarted -= Check); // she may stay with him after all
    }

    private void OnWalletChanged(CurrencyAmounts wallet) => Check();

    private void Check()
    {
        if (Economy.GetCurrency(Currency.Money) < quest.moneyNeed) return;
        if (Romance.WantsToPart) return; // first they talk about what she has said

        Release(); // she is told once
        SystemLocator.UISystem.WhenFree(() => ShowMessageRequest.Raise(News, ConfirmWedding));
    }

    /// <summary>She may have chosen another man before she reads it.</summary>
    private void ConfirmWedding()
    {
        if (!Quests.ActiveQuests.Contains(this)) return;

        GLOBAL.WeddingCutscene = quest.cutscene;
        Quests.Complete(this);
        // What comes on the eve waits until she arrives at home, and she may go straight to bed.
        if (GLOBAL.CurrentScene == GLOBAL.HomeScene) SystemLocator.CutsceneSystem.PlayNext();
    }
}
