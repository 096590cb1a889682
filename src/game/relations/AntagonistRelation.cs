using System.Text.Json;
using actor;
using core;
using item;
using quest;
using tovarine.util;

namespace relation;

/// <summary>
/// How patient somebody who makes demands is with her. No hearts are to be won there: whoever is kind is left in peace for
/// longer, or gets a little more time for what is demanded already.
/// </summary>
public sealed class AntagonistRelation(IActor actor) : ActorRelation(actor)
{
    public const int MostPatience = 100;

    private const int PatienceADay = 10;
    private const int DaysOfBoiling = 2;
    private const int PatienceAfterFailure = 50;

    private readonly AntagonistQuest[] _demands =
        [.. Stage.Current.Content.All<AntagonistQuest>().Where(demand => demand.holderData == actor.Data)];

    // The ids of all that has been demanded, the latest at the end.
    private List<int> _demanded = [];

    /// <summary>How much is left of it. At 0 there is a demand.</summary>
    public int Counter { get; private set; } = MostPatience / 2;

    /// <summary>The next demand is near.</summary>
    public bool IsBoiling => Counter <= DaysOfBoiling * PatienceADay;

    /// <summary>What is demanded of her now, even if she has yet to read it.</summary>
    public AntagonistQuest? CurrentQuest => Array.Find(_demands, Quests.IsActiveOrDone);

    /// <summary>The same once she has read it.</summary>
    public AntagonistQuestInstance? RunningQuest =>
        Quests.ActiveQuests.OfType<AntagonistQuestInstance>().FirstOrDefault(demand => _demands.Contains(demand.Data));

    private static QuestSystem Quests => SystemLocator.QuestSystem;

    /// <summary>Counts at once, also in the middle of a scene.</summary>
    public override void AddRelation(int points)
    {
        if (CurrentQuest is null)
        {
            Say(TextFormat.Signed(points));
            Change(points);
        }
        else if (RunningQuest?.GrantDay() == true) Say(RelationTexts.OneMoreDay);
    }

    /// <summary>Something that has not been demanded yet, or else what was demanded longest ago.</summary>
    public ItemData? Choose(ItemDataCollection wishes) =>
        wishes.Due(thing => _demanded.IndexOf(thing.id)) is [_, ..] due ? due.RandomItem() : null;

    public override string Serialize() => JsonSerializer.Serialize(new
    {
        relationSerializeData = Write(),
        counter = Counter,
        currentQuest = CurrentQuest?.id ?? 0,
        demanded = _demanded,
    });

    /// <summary>What is demanded now, the quests in the same save know.</summary>
    public override void Deserialize(SavedPart saved)
    {
        base.Deserialize(saved);
        Counter = Math.Clamp(saved.Read("counter", Counter), 0, MostPatience);
        _demanded = [.. saved.ReadList<int>("demanded")];
    }

    /// <summary>Strangers demand nothing.</summary>
    internal override void BeginDay()
    {
        base.BeginDay();
        if (CurrentQuest is not null) return;

        Change(-PatienceADay);
        if (Counter == 0 && HasMet && _demands.Length > 0) _demands.RandomItem().Start();
    }

    internal void OnDemandStarted()
    {
        Counter = MostPatience;
        if (RunningQuest?.Target is { id: var thing }) _demanded.MoveToEnd(thing);
    }

    internal void OnDemandMet() => Counter = MostPatience;
    internal void OnDemandFailed() => Counter = PatienceAfterFailure;

    private protected override void Change(int points) => Counter = Math.Clamp(Counter + points, 0, MostPatience);
}
