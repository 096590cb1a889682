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
    private List<int> _demanded = [];

    /// <summary>The patience left. At 0, the next demand is made.</summary>
    public int Counter { get; private set; } = MaxPatience / 2;

    /// <summary>Whether the next demand is near.</summary>
    public bool IsBoiling => Counter <= DaysOfWarning * PatiencePerDay;

    /// <summary>The current demand, even if the player hasn't read it yet.</summary>
    public AntagonistQuest? CurrentQuest => Array.Find(_demands, Quests.IsActiveOrDone);

    /// <summary>The current demand, once the player has read it.</summary>
    public AntagonistQuestInstance? RunningQuest =>
        Quests.ActiveQuests.OfType<AntagonistQuestInstance>().FirstOrDefault(demand => _demands.Contains(demand.Data));

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    /// <summary>Adds patience at once, even during a cutscene. During a demand, adds a day to it instead.</summary>
    public override void AddRelation(int points)
    {
        if (CurrentQuest is null)
        {
            Say(TextFormat.Signed(points));
            Change(points);
        }
        else if (RunningQuest?.GrantDay() == true) Say(RelationTexts.OneMoreDay);
    }

    /// <summary>
    /// Draws one of the items that were never demanded, or else the one demanded longest ago. Null if the collection is empty.
    /// </summary>
    public ItemData? Choose(ItemDataCollection wishes) =>
        wishes.Due(thing => _demanded.IndexOf(thing.id)) is [_, ..] due ? due.RandomItem() : null;

    public override string Serialize() => JsonSerializer.Serialize(new
    {
        relationSerializeData = Write(),
        counter = Counter,
        currentQuest = CurrentQuest?.id ?? 0,
        demanded = _demanded,
    });

    /// <summary>Doesn't read the current demand: the <see cref="QuestSystem"/> restores it.</summary>
    public override void Deserialize(SavedPart saved)
    {
        base.Deserialize(saved);
        Counter = Math.Clamp(saved.Read("counter", Counter), 0, MaxPatience);
        _demanded = [.. saved.ReadList<int>("demanded")];
    }

    /// <summary>
    /// Reduces the patience, and starts a demand when none is left. Antagonists whom the player hasn't met make no demands.
    /// </summary>
    internal override void BeginDay()
    {
        base.BeginDay();
        if (CurrentQuest is not null) return;

        Change(-PatiencePerDay);
        if (Counter == 0 && HasMet && _demands.Length > 0) _demands.RandomItem().Start();
    }

    internal void OnDemandStarted()
    {
        Counter = MaxPatience;
        if (RunningQuest?.Target is { id: var thing }) _demanded.MoveToEnd(thing);
    }

    internal void OnDemandMet() => Counter = MaxPatience;
    internal void OnDemandFailed() => Counter = PatienceAfterFailure;

    private protected override void Change(int points) => Counter = Math.Clamp(Counter + points, 0, MaxPatience);
}
