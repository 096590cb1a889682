using System.Text.Json;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using item;
using relation;
using rules;

namespace quest;

/// <summary>
/// A demand. When its days have run out it stays, and catches her on her way out of the house. What that costs her is for
/// whoever demands to say.
/// </summary>
public sealed class AntagonistQuestInstance(AntagonistQuest quest)
    : WantedItem(quest, PickTarget(quest), quest.count, quest.dayCount)
{
    private const string LastDay = "last day";

    // Whoever waited a day longer for each kind word would wait for ever.
    private const int MostDaysGranted = 2;

    private int _daysGranted;
    private bool _hasSaidEnough;
    private bool _hasReminded;

    /// <summary>Its days have run out.</summary>
    public bool IsFail { get; private set; }

    /// <summary>What sort of thing is demanded.</summary>
    public AntagonistItemType Type => quest.type;

    /// <summary>How many coins it costs her to forget it.</summary>
    public int Bill => quest.bill * (Target?.price.Money ?? 0);

    /// <summary>This is the scene in which she has forgotten it.</summary>
    public bool IsAbout(CutsceneGraph scene) => quest.cutsceneFail == scene;

    /// <summary>
    /// She has been kind, and gets one more day: what was forgotten can still be brought. False when that does not help any more.
    /// </summary>
    public bool GrantDay()
    {
        if (_daysGranted == MostDaysGranted) return false;

        _daysGranted++;
        DaysLeft++;
        if (IsFail) WaitAnew();
        return true;
    }

    /// <summary>She has forgotten it, and pays for that. It is over.</summary>
    public void Punish()
    {
        if (Bill > 0) SystemLocator.EconomySystem.AddCurrency(Currency.Money, -Bill);
        foreach (Modifier loss in quest.punishment) loss.Apply();
        Quests.Fail(this);
    }

    public override void Restore(SavedPart? saved, QuestState state)
    {
        base.Restore(saved, state);
        IsFail = DaysLeft == 0 || saved?.Read("isFail", false) == true;
        _daysGranted = saved?.Read("daysGranted", 0, static days => days is >= 0 and <= MostDaysGranted) ?? 0;
        _hasSaidEnough = saved?.Read("hasSaidEnough", false) == true;
        _hasReminded = saved?.Read("hasReminded", false) == true;
    }

    public override string Serialize() => JsonSerializer.Serialize(new SerializeData(
        Target?.id ?? 0, targetQuality: 0, CountLeft, DaysLeft, IsFail, _hasReminded, _daysGranted, _hasSaidEnough));

    protected override void Follow()
    {
        ActorSystem people = SystemLocator.ActorSystem;
        SetUp(() => people.TalkFinished += OnTalkFinished, () => people.TalkFinished -= OnTalkFinished);
        if (!IsFail) base.Follow();
        else SetUp(() => GameEvents.SceneChanging += OnSceneChanging, StopWaiting);
    }

    protected override void Thank()
    {
        Say(DialogMark.QUEST_SUCCESS);
        Quests.Complete(this);
    }

    protected override void OnDayStarted()
    {
        DaysLeft--;
        if (DaysLeft == 1) Remind();
        if (DaysLeft > 0) return;

        Withdraw(LastDay);
        WaitAnew();
        Quests.TakeDown(this);
    }

    /// <summary>Whoever demands it waits for it, or by now for her.</summary>
    private void WaitAnew()
    {
        DaysLeft = Math.Max(0, DaysLeft);
        IsFail = DaysLeft == 0;
        Release();
        Follow();
    }

    /// <summary>She is told once that kind words do not help any more. A present or a scene may have been the last that did.</summary>
    private void OnTalkFinished(IActor villager)
    {
        if (villager != Holder || _daysGranted < MostDaysGranted || _hasSaidEnough) return;

        _hasSaidEnough = true;
        Say(DialogMark.RETALK_QUEST);
    }

    /// <summary>After a kind word it has another last day, and she would read of each.</summary>
    private void Remind()
    {
        if (_hasReminded) return;

        _hasReminded = true;
        Withdraw("start"); // she may have read it without a word
        Write(LastDay);
    }

    /// <summary>What she can be expected to get, as far as she has come with the man who is fondest of her.</summary>
    private static ItemData? PickTarget(AntagonistQuest quest)
    {
        BachelorData? man = SystemLocator.RelationSystem.Ranking.At(0)?.Data as BachelorData;
        bool HasHad(BachelorEvent step) => man is not null && GLOBAL.BachelorEventBinding.HasHad(man, step);
        ItemDataCollection wishes = HasHad(BachelorEvent.Dating) ? quest.hardCollection
            : HasHad(BachelorEvent.Jadian) ? quest.mediumCollection
            : quest.easyCollection;
        return SystemLocator.RelationSystem.FindDemander(quest)?.Choose(wishes);
    }

    private void OnSceneChanging(SceneData target)
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene || !target.IsOutdoors) return;

        SystemLocator.CutsceneSystem.RegisterForceNext(quest.cutsceneFail);
    }

    /// <summary>Nobody lies in wait for her any more, also if another one has come first.</summary>
    private void StopWaiting()
    {
        GameEvents.SceneChanging -= OnSceneChanging;
        SystemLocator.CutsceneSystem.Withdraw(quest.cutsceneFail);
    }

    private sealed record SerializeData(
        int targetItemID, int targetQuality, int countLeft, int dayLeft,
        bool isFail, bool hasReminded, int daysGranted, bool hasSaidEnough);
}
