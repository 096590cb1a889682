using System.Collections;
using actor;
using core;
using dialog;
using gameEvent;
using item;
using localization;
using player;
using quest;
using rules;
using userInterface;

namespace relation;

/// <summary>
/// Keeps the relation of each villager to the player. Talking and gifts earn points, each once a day. Other systems usually ask
/// through <see cref="RelationExtensions"/>. Romances are in <c>romance/</c>: begin with <see cref="Romance"/>.
/// </summary>
public sealed class RelationSystem : IGameSystem
{
    private const int Version = 5;
    private const int TalkPoints = 5;

    // Points for a gift, by its quality.
    private static readonly int[] s_giftPoints = [25, 33, 45, 50];

    private readonly OrderedDictionary<IActor, ActorRelation> _records = [];

    // Whether the player has talked to any villager today. Only the first conversation of a day trains communication.
    private bool _hasTalkedToday;

    public string Alias => "RelationSystem";
    public int Priority => 5; // after the villagers
    public LocalizeString SavedPartName => LeftOutTexts.Relations;

    /// <summary>The relation of each villager.</summary>
    public IReadOnlyDictionary<IActor, ActorRelation> Records => _records;
    public BachelorRanking Ranking { get; private set; } = new([]);

    /// <summary>The men whom the player can marry.</summary>
    public IEnumerable<BachelorRelation> Bachelors => _records.Values.OfType<BachelorRelation>();

    /// <summary>
    /// The item last offered to a villager, accepted or not. Presents after his gift of the day don't count, but special items always
    /// do. Dialogues can ask for it.
    /// </summary>
    public ItemData? LastGift { get; private set; }

    private static QuestSystem Quests => SystemLocator.QuestSystem;
    private static int CommunicationLevel => GLOBAL.Player.GetStatLevel(StatType.Communication).level;

    public IEnumerator Initialize()
    {
        yield break;
    }

    public void NewGame()
    {
        Clear();
        Ranking = new BachelorRanking(SystemLocator.ActorSystem.worldActors); // the villagers' wishes depend on it
        foreach (IActor villager in SystemLocator.ActorSystem.worldActors)
        {
            _records.Add(villager, ActorRelation.Create(villager));
        }
        SystemLocator.ActorSystem.TalkFinished += OnTalkFinished;
        SystemLocator.ActorSystem.ActorBanned += OnActorBanned;
        Quests.QuestStarted += OnQuestStarted;
        Quests.QuestCompleted += OnQuestCompleted;
        Quests.QuestFailed += OnQuestFailed;
        GameEvents.ItemGiven += OnItemGiven;
        GameEvents.WeekStarted += OnWeekStarted;
        GameEvents.DayStarted += OnDayStarted;
        GameEvents.GameplayStarted += OnGameplayStarted;
        EVENT.Register<GameplayStartedEvent>(Ranking.Sort);
    }

    public void Clear()
    {
        SystemLocator.ActorSystem.TalkFinished -= OnTalkFinished;
        SystemLocator.ActorSystem.ActorBanned -= OnActorBanned;
        Quests.QuestStarted -= OnQuestStarted;
        Quests.QuestCompleted -= OnQuestCompleted;
        Quests.QuestFailed -= OnQuestFailed;
        GameEvents.ItemGiven -= OnItemGiven;
        GameEvents.WeekStarted -= OnWeekStarted;
        GameEvents.DayStarted -= OnDayStarted;
        GameEvents.GameplayStarted -= OnGameplayStarted;
        _records.Clear();
        _hasTalkedToday = false;
        LastGift = null;
    }

    /// <summary>Collects all relation changes while a cutscene plays.</summary>
    public void HoldRelationChange()
    {
        foreach (ActorRelation relation in _records.Values) relation.HoldRelationChange();
    }

    /// <summary>Applies all collected changes at once, without showing them, and updates the <see cref="Ranking"/>.</summary>
    public void ReleaseRelationChange()
    {
        foreach (ActorRelation relation in _records.Values) relation.ReleaseRelationChange();
        Ranking.Sort();
    }

    public BachelorRelation Find(BachelorData bachelor) => Bachelors.First(relation => relation.Data == bachelor);

    /// <summary>The antagonist who makes this demand, or null if the quest isn't a demand.</summary>
    public AntagonistRelation? FindAntagonist(QuestData quest) =>
        quest is AntagonistQuest { holderData: { } person } && SystemLocator.ActorSystem.FindActor(person) is { } holder
            ? _records[holder] as AntagonistRelation
            : null;

    /// <summary>Marks a bachelor as rejected, and cancels all plans with him.</summary>
    public void RejectBachelor(IActor bachelor) => SetRejected(bachelor, isRejected: true);

    /// <summary>Lets the romance with a rejected bachelor go on.</summary>
    public void ReviveBachelor(IActor bachelor) => SetRejected(bachelor, isRejected: false);

    /// <summary>Plays the villager's refusal of a special item, which can't be given away.</summary>
    public void DeclineSpecialItem(IActor villager, ItemData itemData)
    {
        LastGift = itemData;
        villager.Data.dialogData?.Play(villager, DialogMark.NO_NEED_ITEM, onComplete: null);
    }

    public object Save() => new
    {
        version = Version,
        modelsIndexActor = _records.Keys.Select(static villager => villager.Data.id).ToArray(),
        models = _records.Values.Select(static relation => relation.Serialize()).ToArray(),
        hasTalkToNPCToDay = _hasTalkedToday,
    };

    /// <summary>Villagers who are missing in the save keep the values of a new game.</summary>
    public void Load(SavedPart saved)
    {
        saved.ReadVersion("version", Version);
        IReadOnlyList<int> villagerIds = saved.ReadList("modelsIndexActor", replacement: 0);
        IReadOnlyList<SavedPart?> models = saved.ReadParts("models");
        if (villagerIds.Count != models.Count) saved.Skip($"it has {villagerIds.Count} ids of villagers, but {models.Count} records");

        _hasTalkedToday = saved.Read("hasTalkToNPCToDay", false);
        foreach ((int id, SavedPart? model) in villagerIds.Zip(models))
        {
            if (!SystemLocator.ActorSystem.TryGetActor(id, out IActor? villager)) saved.Skip($"there is no villager {id}");
            else if (model is not null) _records[villager].Deserialize(model);
        }
    }

    /// <summary>Cancels the last try of this man's rival, because the player is no longer about to marry this man.</summary>
    internal static void CancelLastTry(BachelorRelation bachelor)
    {
        if (bachelor.Rival is not { IsLastTryOpen: true } rival) return;

        bachelor.Rival = null;
        CancelEvents(rival);
        rival.HasAskedForLastTry = false; // he may ask again later
    }

    private void SetRejected(IActor bachelor, bool isRejected)
    {
        if (_records[bachelor] is not BachelorRelation relation || relation.IsRejected == isRejected
            || SystemLocator.ActorSystem.IsBanned(bachelor))
        {
            return;
        }

        GameLog.Log($"{(isRejected ? "Reject" : "Revive")} {bachelor.Name}");
        relation.IsRejected = isRejected;
        Ranking.Sort();
        if (!isRejected) return;

        CancelEvents(relation);
        Quests.WithdrawWeeklyRequest(relation.Data);
    }

    /// <summary>Cancels all plans with a bachelor, and notifies the player if there were any.</summary>
    private static void CancelEvents(BachelorRelation bachelor)
    {
        if (bachelor.Timeline.CancelEvents(bachelor))
        {
            SystemLocator.UISystem.Notify(RelationTexts.PlansCanceled.GetText(bachelor.Actor.Name), bachelor.Data.RenderData.icon);
        }
        CancelLastTry(bachelor);
    }

    private void OnActorBanned(IActor villager)
    {
        if (_records[villager] is not BachelorRelation bachelor) return;

        Romance.ClearFacts(bachelor);
        CancelEvents(bachelor);
    }

    private void OnTalkFinished(IActor villager)
    {
        ActorRelation relation = _records[villager];
        relation.HasMet = true;
        if (!_hasTalkedToday)
        {
            _hasTalkedToday = true;
            SystemLocator.StatSystem.AddStat(StatType.Communication, CommunicationLevel + 1);
        }
        if (relation.HasTalkedToday) return;

        relation.HasTalkedToday = true;
        relation.AddRelation(CommunicationLevel + TalkPoints);
    }

    private void OnItemGiven(IActor villager, IItem gift)
    {
        ActorRelation relation = _records[villager];
        if (relation.HasGiftedToday)
        {
            SystemLocator.DialogSystem.Presenter.ShowText(RelationTexts.AlreadyGiftedToday.GetText(villager.Name), SpeakerInfo.Empty);
            return;
        }
        LastGift = gift.Data;
        bool isAccepted = relation.ItemNeeds.MarkReceived(gift);
        if (isAccepted)
        {
            relation.HasGiftedToday = true;
            relation.AddRelation(s_giftPoints[(int)gift.Quality]);
            // Releasing the item also takes it out of the bag. A declined gift stays there.
            ItemDatabase.ReleaseItem(gift);
        }
        else StoryFacts.RefusedGifts.Encounter++;
        villager.Data.dialogData?.Play(villager, isAccepted ? DialogMark.NEED_ITEM : DialogMark.NO_NEED_ITEM, onComplete: null);
    }

    private void OnWeekStarted()
    {
        foreach (ActorRelation relation in _records.Values) relation.ItemNeeds.Reroll(all: true);
    }

    private void OnDayStarted()
    {
        _hasTalkedToday = false;
        Ranking.Sort();
        foreach (ActorRelation relation in _records.Values) relation.BeginDay();
        Romance.UpdateStageQuests();
    }

    private void OnGameplayStarted()
    {
        foreach (BachelorRelation bachelor in Bachelors) bachelor.Timeline.Update(bachelor);
    }

    private void OnQuestStarted(IQuestInstance quest) => FindAntagonist(quest.Data)?.OnDemandStarted();
    private void OnQuestCompleted(IQuestInstance quest) => FindAntagonist(quest.Data)?.OnDemandCompleted();
    private void OnQuestFailed(IQuestInstance quest) => FindAntagonist(quest.Data)?.OnDemandFailed();
}
