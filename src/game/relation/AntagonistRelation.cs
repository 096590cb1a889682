using System.Text.Json;
using actor;
using core;
using item;
using quest;
using tovarine.util;

namespace relation;

/// <summary>
/// Relation to an antagonist: a villager who makes demands. Antagonists have patience instead of hearts. It shrinks each day, and
/// at 0 a demand follows. Points restore the patience, or prolong the current demand.
/// </summary>
public sealed class AntagonistRelation(IActor actor) : ActorRelation(actor)
{
    public const int MaxPatience = 100;

    private const int PatiencePerDay = 10;
    private const int DaysOfWarning = 2;
    private const int PatienceAfterFailure = 50;

    private readonly AntagonistQuest[] _demands =
        [.. Stage.Current.Content.All<AntagonistQuest>().Where(demand => demand.holderData == actor.Data)];

    // Ids of the items demanded so far, the latest last.
    private List<int> _demandedItemIds = [];

    /// <summary>The patience left. At 0, the next demand follows in the morning, if the player has met the antagonist.</summary>
    public int Patience { get; private set; } = MaxPatience / 2;

    /// <summary>Whether the next demand is near.</summary>
    public bool IsDemandNear => Patience <= DaysOfWarning * PatiencePerDay;

    /// <summary>The current demand, even if the player hasn't read it yet.</summary>
    public AntagonistQuest? CurrentQuest => Array.Find(_demands, Quests.IsActiveOrDone);

    /// <summary>The current demand, once the player has read it.</summary>
    public AntagonistQuestInstance? RunningQuest =>
        Quests.ActiveQuests.OfType<AntagonistQuestInstance>().FirstOrDefault(demand => _demands.Contains(demand.Data));

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    /// <summary>
    /// Adds patience at once, even during a cutscene. During a demand, adds a day to it instead, whatever the points, if the player
    /// has read it and it can still be prolonged.
    /// </summary>
    public override void AddRelation(int points)
    {
        if (CurrentQuest is null)
        {
            ShowChange(TextFormat.Signed(points));
            ChangePoints(points);
        }
        else if (RunningQuest?.AddDay() == true) ShowChange(RelationTexts.DemandExtended);
    }

    /// <summary>
    /// Draws one of the items that were never demanded, or else the one demanded longest ago. Null if the collection is empty.
    /// </summary>
    public ItemData? PickItem(ItemDataCollection collection)
    {
        ItemData[] candidates = collection.LeastRecentlyUsed(itemData => _demandedItemIds.IndexOf(itemData.id));
        return candidates is [] ? null : candidates.RandomItem();
    }

    public override string Serialize() => JsonSerializer.Serialize(new
    {
        relationSerializeData = ToSaveData(),
        counter = Patience,
        currentQuest = CurrentQuest?.id ?? 0,
        demanded = _demandedItemIds,
    });

    /// <summary>Doesn't read the current demand: the <see cref="QuestSystem"/> restores it.</summary>
    public override void Deserialize(SavedPart saved)
    {
        base.Deserialize(saved);
        Patience = Math.Clamp(saved.Read("counter", Patience), 0, MaxPatience);
        _demandedItemIds = [.. saved.ReadList<int>("demanded")];
    }

    /// <summary>
    /// Reduces the patience, and starts a demand when none is left. Antagonists whom the player hasn't met make no demands. Nothing
    /// changes during a demand.
    /// </summary>
    internal override void BeginDay()
    {
        base.BeginDay();
        if (CurrentQuest is not null) return;

        ChangePoints(-PatiencePerDay);
        if (Patience == 0 && HasMet && _demands.Length > 0) _demands.RandomItem().Start();
    }

    internal void OnDemandStarted()
    {
        Patience = MaxPatience;
        if (RunningQuest?.Target is { id: var itemId }) _demandedItemIds.MoveToEnd(itemId);
    }

    internal void OnDemandCompleted() => Patience = MaxPatience;
    internal void OnDemandFailed() => Patience = PatienceAfterFailure;

    private protected override void ChangePoints(int points) => Patience = Math.Clamp(Patience + points, 0, MaxPatience);
}
