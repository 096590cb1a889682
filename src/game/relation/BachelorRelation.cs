using System.Text.Json;
using actor;
using core;
using time;

namespace relation;

/// <summary>
/// Relation of a bachelor, that is a man whom the player can marry. It has more hearts than a friendship, and a
/// <see cref="RelationEventTimeline"/> with the steps of the romance.
/// </summary>
public sealed class BachelorRelation(IActor actor) : ActorRelation(actor)
{
    // Highest number of points for a rejected bachelor.
    private const int MaxPointsWhenRejected = 350;

    // Saved in place of an id. Some older saves contain -1 instead.
    private const int NoRival = 0;

    // Sundays on which he waits in vain for the last meeting, until he writes what he wanted to say.
    private const int MaxSundaysWaited = 2;

    private static readonly int[] s_heartThresholds = [85, 185, 445, 889, 1345, 1500];

    // Points at which a man may ask for a last meeting before the player marries another: three hearts.
    private static readonly int s_minRivalPoints = s_heartThresholds[2];

    private int _rivalId = NoRival;
    private int _sundaysWaited;

    public BachelorData Data { get; } = (BachelorData)actor.Data;
    public RelationEventTimeline Timeline { get; } = Stage.Current.Content.Get<RelationEventTimeline>(actor.Data.name);

    /// <summary>Whether the player has turned him down or broken up with him.</summary>
    public bool IsRejected { get; internal set; }

    /// <summary>
    /// Whether the player has to choose between him and a rival, or has chosen him. Cleared for the man who isn't chosen.
    /// </summary>
    public bool HasRival { get; private set; }

    /// <summary>Whether he has asked for a last meeting, because the player is about to marry another man.</summary>
    public bool HasAskedForLastTry
    {
        get;
        internal set
        {
            field = value;
            if (!value) _sundaysWaited = 0;
        }
    }

    /// <summary>Whether he has waited in vain for that meeting.</summary>
    internal bool HasWaitedInVain => _sundaysWaited > 0;

    /// <summary>Whether he has given up waiting, and has written what he wanted to say.</summary>
    internal bool HasGivenUp => _sundaysWaited >= MaxSundaysWaited;

    /// <summary>Whether he wrote it this morning. The wedding isn't planned on the same day.</summary>
    internal bool HasGivenUpToday => HasGivenUp && Date.Yesterday.GetWeekday() == Weekday.Sun;

    /// <summary>The other man in the choice, or null. Null also clears <see cref="HasRival"/>.</summary>
    public BachelorRelation? Rival
    {
        get => SystemLocator.ActorSystem.TryGetActor(_rivalId, out IActor? rival)
            ? SystemLocator.RelationSystem.Records[rival] as BachelorRelation
            : null;
        internal set
        {
            _rivalId = value?.Actor.Data.id ?? NoRival;
            HasRival = value is not null;
        }
    }

    /// <summary>Whether the player has agreed to marry him, at his proposal or by choosing him.</summary>
    internal bool IsEngaged => HasRival || GLOBAL.BachelorEventBinding.WasCompletedWith(Data, BachelorEvent.Proposal);

    /// <summary>Whether the player turned him down before they were a couple. He then never asks for a last meeting.</summary>
    private bool WasTurnedDown => IsRejected && !GLOBAL.BachelorEventBinding.WasCompletedWith(Data, BachelorEvent.BigBreak);

    /// <summary>Whether he is waiting for a last meeting with the player.</summary>
    internal bool IsLastTryOpen => new RegisterQuest(Timeline.lastTryQuest).IsOpen;

    /// <summary>Whether no other bachelor has more points, apart from rejected ones.</summary>
    internal bool HasMostPoints => SystemLocator.RelationSystem.Ranking.At(0) is { } first && Level.totalExp >= first.GetLevel().totalExp;

    /// <summary>
    /// Whether the wedding needs no last meeting with a rival: the player has chosen already, or there is no rival.
    /// </summary>
    internal bool IsOnlyChoice => HasRival || (HasMostPoints && FindRival() is null);

    private protected override IReadOnlyList<int> HeartThresholds => s_heartThresholds;

    private protected override bool ShowsChanges => !IsRejected;

    public override void AddRelation(int points)
    {
        base.AddRelation(points);
        if (IsRejected) Timeline.Update(this);
    }

    public override string Serialize() => JsonSerializer.Serialize(new
    {
        relationSerializeData = ToSaveData(),
        isRejected = IsRejected,
        hasLastTryInvoke = HasRival,
        hasDoLastTry = HasAskedForLastTry,
        currentLastTryActorID = _rivalId,
        lastTrySundays = _sundaysWaited,
    });

    public override void Deserialize(SavedPart saved)
    {
        base.Deserialize(saved);
        IsRejected = saved.Read("isRejected", false);
        HasRival = saved.Read("hasLastTryInvoke", false);
        HasAskedForLastTry = saved.Read("hasDoLastTry", false);
        _rivalId = saved.Read("currentLastTryActorID", NoRival);
        _sundaysWaited = saved.ReadAmount("lastTrySundays", min: 0);
    }

    /// <summary>
    /// Finds the man who may ask for a last meeting: the highest-ranked other bachelor with enough points who hasn't asked yet. Null
    /// if there is none.
    /// </summary>
    internal BachelorRelation? FindRival()
    {
        ActorSystem actorSystem = SystemLocator.ActorSystem;
        return SystemLocator.RelationSystem.Ranking
            .Where(other => other != Actor && !actorSystem.IsBanned(other))
            .Select(static other => (BachelorRelation)SystemLocator.RelationSystem.Records[other])
            .FirstOrDefault(static other => !other.HasAskedForLastTry && !other.WasTurnedDown && other.Relation >= s_minRivalPoints);
    }

    internal override void BeginDay()
    {
        base.BeginDay();
        CountSundays();
        Timeline.Update(this);
    }

    /// <summary>Counts the Sundays on which he has waited in vain. At last he writes, or the wedding would be delayed for ever.</summary>
    private void CountSundays()
    {
        if (!IsLastTryOpen || Date.Yesterday.GetWeekday() != Weekday.Sun) return;

        // Any cutscene with him counts.
        _sundaysWaited = GLOBAL.BachelorEventBinding.HadCutsceneOn(Data, Date.Yesterday) ? 0 : _sundaysWaited + 1;
        if (HasGivenUp) Timeline.lastTryQuest.CancelForGood();
    }

    private protected override void ChangePoints(int points)
    {
        if (!IsRejected) base.ChangePoints(points);
        else if (Relation < MaxPointsWhenRejected) base.ChangePoints(Math.Min(points, MaxPointsWhenRejected - Relation));
    }
}
