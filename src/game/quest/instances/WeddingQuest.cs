using core;
using cutscene;
using economy;
using environment;
using localization;
using relation;
using time;
using userInterface;

namespace quest;

/// <summary>
/// Running quest of an engaged player who saves up for the wedding. Once there are enough coins, it is held on the next Sunday.
/// </summary>
public sealed class WeddingQuest(ScriptedQuest quest) : QuestInstance(quest)
{
    /// <summary>
    /// Whether the next possible wedding day is a week away: today is Sunday. Between midnight and 6, the wedding takes place
    /// after the night.
    /// </summary>
    public static bool IsAWeekAway => Date.Now.GetWeekday() is Weekday.Sun && Time.Now.IsAtOrAfter(Time._6AM);

    private static EconomySystem Economy => SystemLocator.EconomySystem;
    private static LocalizeString ReadyText => IsAWeekAway ? QuestTexts.ReadyToMarryNextSunday : QuestTexts.ReadyToMarry;

    public override void Begin()
    {
        base.Begin();
        CheckMoney();
    }

    protected override void StartTracking()
    {
        SetUp(() => Economy.WalletChanged += OnWalletChanged, () => Economy.WalletChanged -= OnWalletChanged);
        // The player may have had the coins already, but wanted to break up until today.
        SetUp(() => GameEvents.DayStarted += CheckMoney, () => GameEvents.DayStarted -= CheckMoney);
    }

    private void OnWalletChanged(CurrencyAmounts wallet) => CheckMoney();

    private void CheckMoney()
    {
        if (Economy.GetCurrency(Currency.Money) < quest.moneyNeed) return;
        if (Romance.WantsToBreakUp) return; // the two have to talk about it first

        Release(); // shows the message only once
        SystemLocator.UISystem.RunWhenFree(() => ShowMessageRequest.Raise(ReadyText, ConfirmWedding));
    }

    /// <summary>Called when the player closes the message. The player may have chosen another partner in the meantime.</summary>
    private void ConfirmWedding()
    {
        if (!Quests.ActiveQuests.Contains(this)) return;

        GLOBAL.WeddingCutscene = quest.cutscene;
        Quests.Complete(this);
        // The cutscene of the eve would wait for the next arrival at home, and the player may go straight to bed.
        if (GLOBAL.CurrentScene == GLOBAL.HomeScene) SystemLocator.CutsceneSystem.PlayNext();
    }
}
