using System.Text.Json;
using actor;
using audio;
using core;
using localization;
using player;
using tovarine.util;

namespace relation;

/// <summary>
/// How fond one villager is of her, and what he would like to have. The men whom she can marry, and those
/// who make demands, have a kind of their own.
/// </summary>
public class ActorRelation(IActor actor)
{
    private const int Version = 10;

    private static readonly int[] s_hearts = [160, 400, 784];

    private bool _isHolding;
    private int _held;

    public IActor Actor => actor;

    /// <summary>They have talked to each other.</summary>
    public bool HasMet { get; set; }

    // Both are worth something once a day:
    public bool HasTalkedToday { get; set; }
    public bool HasGiftedToday { get; set; }

    /// <summary>The points that make up the hearts, never below 0.</summary>
    public int Relation { get; private set; } = actor.Data.startingRelation;

    /// <summary>The hearts, and how far it is to the next.</summary>
    public LevelProgress Level => LevelProgress.At(Relation, Hearts);
    public ItemNeedList ItemNeeds { get; } = new();

    /// <summary>How many points each heart takes.</summary>
    private protected virtual IReadOnlyList<int> Hearts => s_hearts;

    /// <summary>Whether she is told when it changes.</summary>
    private protected virtual bool SaysSo => true;

    public static ActorRelation Create(IActor villager) => villager.Data switch
    {
        BachelorData => new BachelorRelation(villager),
        AntagonistData => new AntagonistRelation(villager),
        _ => new ActorRelation(villager),
    };

    /// <summary>He likes her more from now on, or less. She reads it over her head.</summary>
    public virtual void AddRelation(int points)
    {
        if (_isHolding)
        {
            _held += points;
            return;
        }
        if (SaysSo) Say(TextFormat.Signed(points));
        Change(points);
    }

    /// <summary>From now on he keeps to himself what he thinks of her: a scene plays.</summary>
    public void HoldRelationChange() => _isHolding = true;

    /// <summary>What has come together meanwhile counts now, without a word.</summary>
    public void ReleaseRelationChange()
    {
        Change(_held);
        (_isHolding, _held) = (false, 0);
    }

    /// <summary>What a save keeps of it: a text of its own. The names stand in every saved game.</summary>
    public virtual string Serialize() => JsonSerializer.Serialize(new { relationSerializeData = Write() });

    public virtual void Deserialize(SavedPart saved)
    {
        SavedPart common = saved.ReadPart("relationSerializeData") ?? saved; // older saves make no difference
        HasMet = common.Read("hasMeet", false);
        HasTalkedToday = common.Read("hasTalkToDay", false);
        HasGiftedToday = common.Read("hasGiftToDay", false);
        Relation = common.ReadAmount("relation", least: 0);
        ItemNeeds.Deserialize(common);
    }

    /// <summary>It is another day.</summary>
    internal virtual void BeginDay() => HasTalkedToday = HasGiftedToday = false;

    private protected object Write() => new
    {
        version = Version,
        actorID = actor.Data.id,
        relation = Relation,
        hasMeet = HasMet,
        hasTalkToDay = HasTalkedToday,
        hasGiftToDay = HasGiftedToday,
        weeklyItemNeed = ItemNeeds.Serialize(),
    };

    private protected virtual void Change(int points) => Relation = Math.Max(0, Relation + points);

    private protected void Say(string change) =>
        GLOBAL.Player.ShowFloatingText(Spoken.Alter(actor.Name, name => $"{name} {change}"), GLOBAL.SoundLibrary.npcRelationUp);
}
