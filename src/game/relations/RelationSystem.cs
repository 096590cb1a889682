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
/// How fond the villagers are of her. Talks and presents win their hearts, each once a day. What one of them feels and
/// wants is his <see cref="ActorRelation"/>; the rest of the game asks through <see cref="RelationExtensions"/>. How a romance
/// goes on stands in <c>romance/</c>: begin with <see cref="Romance"/>.
/// </summary>
public sealed class RelationSystem : IGameSystem
{
    private const int Version = 5;
    private const int TalkPoints = 5;

    // By the quality of the present
    private static readonly int[] s_giftPoints = [25, 33, 45, 50];

    private readonly OrderedDictionary<IActor, ActorRelation> _records = [];
    private bool _hasTalkedToday;

    public string Alias => "RelationSystem";
    public int Priority => 5;
    public LocalizeString Keeps => LeftOutTexts.Relations;

    /// <summary>Of every villager, and of nobody else.</summary>
    public IReadOnlyDictionary<IActor, ActorRelation> Records => _records;
    public BachelorRanking Ranking { get; private set; } = new([]);

    /// <summary>Those whom she can marry.</summary>
    public IEnumerable<BachelorRelation> Bachelors => _records.Values.OfType<BachelorRelation>();

    /// <summary>What she has last held out to somebody. He may have a word for it.</summary>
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
        Ranking = new BachelorRanking(SystemLocator.ActorSystem.worldActors); // first: what they wish for depends on it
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
        EVENT.Register<GameplayStartedEvent>(OnGameSetup);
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

    /// <summary>A scene plays: nobody says meanwhile what he thinks of her.</summary>
    public void HoldRelationChange()
    {
        foreach (ActorRelation relation in _records.Values) relation.HoldRelationChange();
    }

    /// <inheritdoc cref="ActorRelation.ReleaseRelationChange"/>
    public void ReleaseRelationChange()
    {
        foreach (ActorRelation relation in _records.Values) relation.ReleaseRelationChange();
        Ranking.Sort();
    }

    public BachelorRelation Find(BachelorData man) => Bachelors.First(relation => relation.Data == man);

    /// <summary>Whose demand it is, if it is one.</summary>
    public AntagonistRelation? FindDemander(QuestData quest) =>
        quest is AntagonistQuest { holderData: { } person } && SystemLocator.ActorSystem.FindActor(person) is { } holder
            ? _records[holder] as AntagonistRelation
            : null;

    /// <summary>She tells him that they will not be a couple.</summary>
    public void RejectBachelor(IActor man) => SetRejected(man, isRejected: true);

    /// <summary>He may hope again.</summary>
    public void ReviveBachelor(IActor man) => SetRejected(man, isRejected: false);

    /// <summary>It is too dear to her to be a present. He has a word for it all the same.</summary>
    public void Decline(IActor villager, ItemData thing)
    {
        LastGift = thing;
        villager.Data.dialogData?.Play(villager, DialogMark.NO_NEED_ITEM, onComplete: null);
    }

    public object Save() => new
    {
        version = Version,
        modelsIndexActor = _records.Keys.Select(static villager => villager.Data.id).ToArray(),
        models = _records.Values.Select(static relation => relation.Serialize()).ToArray(),
        hasTalkToNPCToDay = _hasTalkedToday,
    };

    /// <summary>Whoever the save does not know has yet to meet her.</summary>
    public void Load(SavedPart saved)
    {
        saved.ReadVersion("version", Version);
        IReadOnlyList<int> people = saved.ReadList("modelsIndexActor", instead: 0);
        IReadOnlyList<SavedPart?> models = saved.ReadParts("models");
        if (people.Count != models.Count) saved.LeaveOut($"it names {people.Count} villagers and tells of {models.Count}");

        _hasTalkedToday = saved.Read("hasTalkToNPCToDay", false);
        foreach ((int id, SavedPart? model) in people.Zip(models))
        {
            if (!SystemLocator.ActorSystem.TryGetActor(id, out IActor? villager)) saved.LeaveOut($"nobody here is {id}");
            else if (model is not null) _records[villager].Deserialize(model);
        }
    }

    /// <summary>She is not about to marry this one any more: nobody has to ask her to think it over.</summary>
    internal static void CallOffLastTry(BachelorRelation man)
    {
        if (man.Rival is not { IsAsking: true } rival) return;

        man.Rival = null;
        CallOff(rival);
        rival.HasDoLastTry = false; // he may ask another time
    }

    private void SetRejected(IActor man, bool isRejected)
    {
        if (_records[man] is not BachelorRelation relation || relation.IsRejected == isRejected || SystemLocator.ActorSystem.IsBanned(man))
        {
            return;
        }

        GameLog.Log($"{(isRejected ? "Reject" : "Revive")} {man.Name}");
        relation.IsRejected = isRejected;
        Ranking.Sort();
        if (!isRejected) return;

        CallOff(relation);
        Quests.WithdrawWishes(relation.Data);
    }

    /// <summary>She need not wait for somebody who does not come.</summary>
    private static void CallOff(BachelorRelation man)
    {
        if (man.Timeline.CallOff(man))
        {
            SystemLocator.UISystem.Mention(RelationTexts.CalledOff.GetText(man.Actor.Name), man.Data.RenderData.icon);
        }
        CallOffLastTry(man);
    }

    private void OnActorBanned(IActor villager)
    {
        if (_records[villager] is not BachelorRelation man) return;

        Romance.Forget(man);
        CallOff(man);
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

    private void OnItemGiven(IActor villager, IItem present)
    {
        ActorRelation relation = _records[villager];
        if (relation.HasGiftedToday)
        {
            SystemLocator.DialogSystem.Presenter.ShowText(RelationTexts.GiftedAlready.GetText(villager.Name), SpeakerInfo.Empty);
            return;
        }
        LastGift = present.Data;
        bool isWanted = relation.ItemNeeds.MarkReceived(present);
        if (isWanted)
        {
            relation.HasGiftedToday = true;
            relation.AddRelation(s_giftPoints[(int)present.Quality]);
            ItemDatabase.ReleaseItem(present); // it leaves her bag by itself; what he does not want stays there
        }
        else GLOBAL.AppBlackboard["Kado Ditolak"]!.Encounter++;
        villager.Data.dialogData?.Play(villager, isWanted ? DialogMark.NEED_ITEM : DialogMark.NO_NEED_ITEM, onComplete: null);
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
        Romance.UpdateStage();
    }

    // Only now, so that this listener hears last that play begins: in a loaded game, all that she is at goes on first.
    private void OnGameSetup()
    {
        Ranking.Sort();
        GameEvents.GameplayStarted += OnGameplayStarted;
    }

    private void OnGameplayStarted()
    {
        GameEvents.GameplayStarted -= OnGameplayStarted;
        foreach (BachelorRelation man in Bachelors) man.Timeline.Update(man);
    }

    private void OnQuestStarted(IQuestInstance quest) => FindDemander(quest.Data)?.OnDemandStarted();
    private void OnQuestCompleted(IQuestInstance quest) => FindDemander(quest.Data)?.OnDemandMet();
    private void OnQuestFailed(IQuestInstance quest) => FindDemander(quest.Data)?.OnDemandFailed();
}
