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

    // Some saves contain -1 instead.
    private const int Nobody = 0;

    private static readonly int[] s_hearts = [85, 185, 445, 889, 1345, 1500];

    // Sundays on which he waits in vain for the last meeting, until he writes what he wanted to say.
    private const int MaxSundaysWaited = 2;

    private int _rivalId = Nobody;
    private int _sundaysWaited;

    public BachelorData Data { get; } = (BachelorData)actor.Data;
    public RelationEventTimeline Timeline { get; } = Stage.Current.Content.Get<RelationEventTimeline>(actor.Data.name);

    /// <summary>Whether the player has turned him down or broken up with him.</summary>
    public bool IsRejected { get; internal set; }

    /// <summary>
    /// Whether the player has to choose between him and a rival, or has chosen him. Cleared for the man who isn't chosen.
    /// </summary>
    public bool HasLastTryInvoke { get; private set; }

    /// <summary>Whether he has asked for a last meeting, because the player is about to marry another man.</summary>
    public bool HasDoLastTry
    {
        get;
        internal set
        {
            field = value;
            if (!value) _sundaysWaited = 0;
        }
    }

    /// <summary>Whether he has waited in vain for that meeting.</summary>
    internal bool HasWaited => _sundaysWaited > 0;

    /// <summary>Whether he has given up waiting, and has written what he wanted to say.</summary>
    internal bool HasWritten => _sundaysWaited >= MaxSundaysWaited;

    /// <summary>Whether he wrote it this morning. The wedding isn't planned on the same day.</summary>
    internal bool HasWrittenToday => HasWritten && Date.Yesterday.GetWeekday() == Weekday.Sun;

    /// <summary>The other man in the choice, or null. Null also clears <see cref="HasLastTryInvoke"/>.</summary>
    public BachelorRelation? Rival
    {
        get => SystemLocator.ActorSystem.TryGetActor(_rivalId, out IActor? rival)
            ? SystemLocator.RelationSystem.Records[rival] as BachelorRelation
            : null;
        internal set => (_rivalId, HasLastTryInvoke) = (value?.Actor.Data.id ?? Nobody, value is not null);
    }

    /// <summary>Whether the player has agreed to marry him, at his proposal or by choosing him.</summary>
    internal bool IsPromised => HasLastTryInvoke || GLOBAL.BachelorEventBinding.WasCompletedWith(Data, BachelorEvent.Proposal);

    /// <summary>Whether the player turned him down before they were a couple. He then never asks for a last meeting.</summary>
    private bool WasTurnedDown => IsRejected && !GLOBAL.BachelorEventBinding.WasCompletedWith(Data, BachelorEvent.BigBreak);

    /// <summary>Whether he is waiting for a last meeting with the player.</summary>
    internal bool IsAsking => new RegisterQuest(Timeline.lastTryQuest).IsAhead;

    /// <summary>Whether no other bachelor has more points, apart from rejected ones.</summary>
    internal bool IsFondest => SystemLocator.RelationSystem.Ranking.At(0) is { } first && Level.totalExp >= first.GetLevel().totalExp;

    /// <summary>
    /// Whether the wedding needs no last meeting with a rival: the player has chosen already, or there is no rival.
    /// </summary>
    internal bool IsOnlyChoice => HasLastTryInvoke || (IsFondest && FindRival() is null);

    private protected override IReadOnlyList<int> Hearts => s_hearts;

    private protected override bool SaysSo => !IsRejected;

    public override void AddRelation(int points)
    {
        base.AddRelation(points);
        if (IsRejected) Timeline.Update(this);
    }

    public override string Serialize() => JsonSerializer.Serialize(new
    {
        relationSerializeData = Write(),
        isRejected = IsRejected,
        hasLastTryInvoke = HasLastTryInvoke,
        hasDoLastTry = HasDoLastTry,
        currentLastTryActorID = _rivalId,
        lastTrySundays = _sundaysWaited,
    });

    public override void Deserialize(SavedPart saved)
    {
        base.Deserialize(saved);
        IsRejected = saved.Read("isRejected", false);
        HasLastTryInvoke = saved.Read("hasLastTryInvoke", false);
        HasDoLastTry = saved.Read("hasDoLastTry", false);
        _rivalId = saved.Read("currentLastTryActorID", Nobody);
        _sundaysWaited = saved.ReadAmount("lastTrySundays", least: 0);
    }

    /// <summary>
    /// Finds the man who may ask for a last meeting: the highest-ranked other bachelor with three hearts who hasn't asked yet.
    /// Null if there is none.
    /// </summary>
    internal BachelorRelation? FindRival()
    {
        ActorSystem people = SystemLocator.ActorSystem;
        return SystemLocator.RelationSystem.Ranking
            .Where(other => other != Actor && !people.IsBanned(other))
            .Select(static other => (BachelorRelation)SystemLocator.RelationSystem.Records[other])
            .FirstOrDefault(static other => !other.HasDoLastTry && !other.WasTurnedDown && other.Relation >= s_hearts[2]);
    }

    internal override void BeginDay()
    {
        base.BeginDay();
        CountSundays();
        Timeline.Update(this);
    }

    /// <summary>
    /// Counts the Sundays on which he has waited in vain. In the end he writes instead, so that the wedding isn't delayed for
    /// ever.
    /// </summary>
    private void CountSundays()
    {
        if (!IsAsking || Date.Yesterday.GetWeekday() != Weekday.Sun) return;

        _sundaysWaited = GLOBAL.BachelorEventBinding.HasMet(Data, Date.Yesterday) ? 0 : _sundaysWaited + 1; // any cutscene with him counts
        if (HasWritten) Timeline.lastTryQuest.LetPass();
    }

    private protected override void Change(int points)
    {
        if (!IsRejected) base.Change(points);
        else if (Relation < MaxPointsWhenRejected) base.Change(Math.Min(points, MaxPointsWhenRejected - Relation));
    }
}
