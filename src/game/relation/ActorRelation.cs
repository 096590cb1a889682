using System.Text.Json;
using actor;
using audio;
using core;
using localization;
using player;
using tovarine.util;

namespace relation;

/// <summary>Relation of one villager to the player: his points and wishes. Bachelors and antagonists have their own classes.</summary>
public class ActorRelation(IActor actor)
{
    private const int Version = 10; // saved, but never read

    private static readonly int[] s_heartThresholds = [160, 400, 784];

    private bool _isHoldingChanges;
    private int _heldPoints;

    public IActor Actor => actor;

    /// <summary>Whether the player has talked to this villager, or a cutscene has introduced him.</summary>
    public bool HasMet { get; set; }

    /// <summary>Whether the player has talked to this villager today. Only the first conversation of a day earns points.</summary>
    public bool HasTalkedToday { get; set; }

    /// <summary>Whether this villager has accepted a gift today. He accepts one a day.</summary>
    public bool HasGiftedToday { get; set; }

    /// <summary>
    /// Points that the villager has for the player, never below 0. The points determine the hearts. The points of antagonists never change.
    /// </summary>
    public int Relation { get; private set; } = actor.Data.startingRelation;

    /// <summary>Number of hearts, and the progress to the next one.</summary>
    public LevelProgress Level => LevelProgress.At(Relation, HeartThresholds);
    public ItemNeedList ItemNeeds { get; } = new();

    /// <summary>Total points needed for each heart.</summary>
    private protected virtual IReadOnlyList<int> HeartThresholds => s_heartThresholds;

    /// <summary>Whether <see cref="AddRelation"/> shows changes to the player.</summary>
    private protected virtual bool ShowsChanges => true;

    public static ActorRelation Create(IActor villager) => villager.Data switch
    {
        BachelorData => new BachelorRelation(villager),
        AntagonistData => new AntagonistRelation(villager),
        _ => new ActorRelation(villager),
    };

    /// <summary>
    /// Adds points, or subtracts them if negative, and shows the change above the player character. During a cutscene, only
    /// collects them: see <see cref="HoldRelationChange"/>.
    /// </summary>
    public virtual void AddRelation(int points)
    {
        if (_isHoldingChanges)
        {
            _heldPoints += points;
            return;
        }
        if (ShowsChanges) ShowChange(TextFormat.Signed(points));
        ChangePoints(points);
    }

    /// <summary>Collects changes until <see cref="ReleaseRelationChange"/>, while a cutscene plays.</summary>
    public void HoldRelationChange() => _isHoldingChanges = true;

    /// <summary>Applies the collected changes at once, without showing them.</summary>
    public void ReleaseRelationChange()
    {
        ChangePoints(_heldPoints);
        _isHoldingChanges = false;
        _heldPoints = 0;
    }

    /// <summary>Data for a saved game, as JSON. The names must not change: saved games contain them.</summary>
    public virtual string Serialize() => JsonSerializer.Serialize(new { relationSerializeData = ToSaveData() });

    public virtual void Deserialize(SavedPart saved)
    {
        SavedPart common = saved.ReadPart("relationSerializeData") ?? saved; // older saves have it at the top level
        HasMet = common.Read("hasMeet", false);
        HasTalkedToday = common.Read("hasTalkToDay", false);
        HasGiftedToday = common.Read("hasGiftToDay", false);
        Relation = common.ReadAmount("relation", min: 0);
        ItemNeeds.Deserialize(common);
    }

    internal virtual void BeginDay() => HasTalkedToday = HasGiftedToday = false;

    private protected object ToSaveData() => new
    {
        version = Version,
        actorID = actor.Data.id,
        relation = Relation,
        hasMeet = HasMet,
        hasTalkToDay = HasTalkedToday,
        hasGiftToDay = HasGiftedToday,
        weeklyItemNeed = ItemNeeds.Serialize(),
    };

    private protected virtual void ChangePoints(int points) => Relation = Math.Max(0, Relation + points);

    // Losses have the same sound as gains.
    private protected void ShowChange(string change) =>
        GLOBAL.Player.ShowFloatingText(TranslationTracker.Alter(actor.Name, name => $"{name} {change}"), GLOBAL.SoundLibrary.npcRelationUp);
}
