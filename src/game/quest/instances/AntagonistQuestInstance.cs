using System.Text.Json;
using actor;
using chat;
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
/// A running demand. After its last day it doesn't end: a cutscene plays when the player character next leaves the house, and
/// applies the punishment.
/// </summary>
public sealed class AntagonistQuestInstance(AntagonistQuest quest)
    : ItemQuestInstance(quest, PickTarget(quest), quest.count, quest.dayCount)
{
    // Limits the days that friendly answers can add, or the demand would never expire.
    private const int MaxAddedDays = 2;

    private int _addedDays;
    private bool _hasRefusedMoreDays;
    private bool _hasReminded;

    /// <summary>Whether the days have run out.</summary>
    public bool IsExpired { get; private set; }

    public AntagonistItemType Type => quest.type;

    /// <summary>Coins to pay for forgetting the demand.</summary>
    public int Bill => quest.bill * (Target?.price.Money ?? 0);

    /// <summary>Whether this is the cutscene that plays after the demand was forgotten.</summary>
    public bool IsFailureCutscene(CutsceneGraph cutscene) => quest.cutsceneFail == cutscene;

    /// <summary>
    /// Adds a day as thanks for a friendly answer; an expired demand can then be met again. False when no more days can be added.
    /// </summary>
    public bool AddDay()
    {
        if (_addedDays == MaxAddedDays) return false;

        _addedDays++;
        DaysLeft++;
        if (IsExpired) UpdateExpiry();
        return true;
    }

    /// <summary>Applies the punishment, and ends the quest.</summary>
    public void Punish()
    {
        if (Bill > 0) SystemLocator.EconomySystem.AddCurrency(Currency.Money, -Bill);
        foreach (Modifier modifier in quest.punishment) modifier.Apply();
        Quests.Fail(this);
    }

    public override void Restore(SavedPart? saved, QuestState state)
    {
        base.Restore(saved, state);
        IsExpired = DaysLeft == 0 || saved?.Read("isFail", false) == true;
        _addedDays = saved?.Read("daysGranted", 0, static days => days is >= 0 and <= MaxAddedDays) ?? 0;
        _hasRefusedMoreDays = saved?.Read("hasSaidEnough", false) == true;
        _hasReminded = saved?.Read("hasReminded", false) == true;
    }

    public override string Serialize() => JsonSerializer.Serialize(new SerializeData(
        Target?.id ?? 0, targetQuality: 0, CountLeft, DaysLeft, IsExpired, _hasReminded, _addedDays, _hasRefusedMoreDays));

    protected override void StartTracking()
    {
        ActorSystem actorSystem = SystemLocator.ActorSystem;
        SetUp(() => actorSystem.TalkFinished += OnTalkFinished, () => actorSystem.TalkFinished -= OnTalkFinished);
        if (!IsExpired) base.StartTracking();
        else SetUp(() => GameEvents.SceneChanging += OnSceneChanging, CancelFailureCutscene);
    }

    protected override void OnDelivered()
    {
        Say(DialogMark.QUEST_SUCCESS);
        Quests.Complete(this);
    }

    protected override void OnDayStarted()
    {
        DaysLeft--;
        if (DaysLeft == 1) SendReminder();
        if (DaysLeft > 0) return;

        CancelChat(ChatReason.LastDay);
        UpdateExpiry();
        Quests.RemoveFromPanel(this);
    }

    /// <summary>Makes the demand active or expired by the days that are left, and replaces its event listeners.</summary>
    private void UpdateExpiry()
    {
        DaysLeft = Math.Max(0, DaysLeft);
        IsExpired = DaysLeft == 0;
        Release();
        StartTracking();
    }

    /// <summary>
    /// Tells the player once that friendly answers no longer add days. Called after each conversation, since a present or a
    /// cutscene may have added the last one.
    /// </summary>
    private void OnTalkFinished(IActor villager)
    {
        if (villager != Holder || _addedDays < MaxAddedDays || _hasRefusedMoreDays) return;

        _hasRefusedMoreDays = true;
        Say(DialogMark.RETALK_QUEST);
    }

    /// <summary>Writes on the last day. Only once, though an added day leads to another last day.</summary>
    private void SendReminder()
    {
        if (_hasReminded) return;

        _hasReminded = true;
        CancelChat(ChatReason.Start); // the player may not have answered it
        SendChat(ChatReason.LastDay);
    }

    /// <summary>Draws the item from the collection that fits the progress of the player's best romance.</summary>
    private static ItemData? PickTarget(AntagonistQuest quest)
    {
        BachelorData? bachelor = SystemLocator.RelationSystem.Ranking.At(0)?.Data as BachelorData;
        ItemDataCollection collection = quest.easyCollection;
        if (HasReached(BachelorEvent.Jadian)) collection = quest.mediumCollection;
        if (HasReached(BachelorEvent.Dating)) collection = quest.hardCollection;
        return SystemLocator.RelationSystem.FindAntagonist(quest)?.PickItem(collection);

        bool HasReached(BachelorEvent step) => bachelor is not null && GLOBAL.BachelorEventBinding.WasCompletedWith(bachelor, step);
    }

    private void OnSceneChanging(SceneData target)
    {
        if (GLOBAL.CurrentScene != GLOBAL.HomeScene || !target.IsStreet) return;

        SystemLocator.CutsceneSystem.RegisterForceNext(quest.cutsceneFail);
    }

    /// <summary>Cancels the cutscene of the forgotten demand.</summary>
    private void CancelFailureCutscene()
    {
        GameEvents.SceneChanging -= OnSceneChanging;
        SystemLocator.CutsceneSystem.Unregister(quest.cutsceneFail);
    }

    /// <summary>Saved state. The member names are part of the save format.</summary>
    /// <param name="targetItemID">Id of the demanded item, or 0.</param>
    /// <param name="targetQuality">No longer used.</param>
    /// <param name="countLeft">See <see cref="ItemQuestInstance.CountLeft"/>.</param>
    /// <param name="dayLeft">See <see cref="ItemQuestInstance.DaysLeft"/>.</param>
    /// <param name="isFail">See <see cref="IsExpired"/>.</param>
    /// <param name="hasReminded">Whether the reminder on the last day was sent.</param>
    /// <param name="daysGranted">Number of days that friendly answers have added.</param>
    /// <param name="hasSaidEnough">Whether the player was told that no more days are added.</param>
    private sealed record SerializeData(
        int targetItemID, int targetQuality, int countLeft, int dayLeft,
        bool isFail, bool hasReminded, int daysGranted, bool hasSaidEnough);
}
