using System.Text.Json;
using actor;
using core;
using quest;
using time;

namespace relation;

/// <summary>
/// Relation of a bachelor, that is a man whom the player can marry. It has more hearts than a friendship, and a
/// <see cref="RelationEventTimeline"/> with the steps of the romance.
/// <para>Before the wedding, the player may have to decide between two men:</para>
/// <list type="number">
/// <item>When only the wedding with the fiancé is left, and he has the most points, <see cref="FindRival"/> looks for another man who
/// is fond of the player. Without one, the wedding is planned.</item>
/// <item>This <see cref="Rival"/> asks for a last try: a meeting on a Sunday.</item>
/// <item>There the player chooses one of the two: <see cref="Romance.ChooseRival"/> or <see cref="Romance.RejectRival"/>. If the
/// player stays away for two Sundays, the rival gives up, and the fiancé counts as chosen.</item>
/// <item>The wedding with the chosen man is planned. He keeps the other one as his <see cref="Rival"/>.</item>
/// </list>
/// </summary>
public sealed class BachelorRelation(IActor actor) : ActorRelation(actor)
{
    // Points up to which a rejected bachelor can gain some. From there on his points don't change at all: he loses none, either.
    private const int MaxPointsWhenRejected = 350;

    // Saved in place of an id. Some older saves contain -1 instead.
    private const int NoRival = 0;

    // Sundays on which a man waits in vain for his last try, until he gives up and writes what he wanted to say.
    private const int MaxSundaysWaited = 2;

    private static readonly int[] s_heartThresholds = [85, 185, 445, 889, 1345, 1500];

    // Points at which a man may ask for a last try before the player marries another: three hearts.
    private static readonly int s_minRivalPoints = s_heartThresholds[2];

    private int _rivalId = NoRival;
    private int _sundaysWaited;

    public BachelorData Data { get; } = (BachelorData)actor.Data;
    public RelationEventTimeline Timeline { get; } = Stage.Current.Content.Get<RelationEventTimeline>(actor.Data.name);

    /// <summary>Whether the player has turned this man down, has broken up with him or has married another.</summary>
    public bool IsRejected { get; internal set; }

    /// <summary>
    /// The other man between whom and this one the player has to choose, or has chosen this one. Null without such a choice, and for
    /// the man who wasn't chosen.
    /// </summary>
    public BachelorRelation? Rival
    {
        get => SystemLocator.ActorSystem.TryGetActor(_rivalId, out IActor? rival)
            ? SystemLocator.RelationSystem.Records[rival] as BachelorRelation
            : null;
        internal set => _rivalId = value?.Actor.Data.id ?? NoRival;
    }

    /// <summary>Whether the player still has to choose between this man and his <see cref="Rival"/>.</summary>
    internal bool IsRivalWaiting => Rival is { IsLastTryOpen: true };

    /// <summary>
    /// Whether this man has ever asked for a last try, because the player was about to marry another. Reset if that wedding is
    /// called off first, so that he can ask again.
    /// </summary>
    public bool HasAskedForLastTry
    {
        get;
        internal set
        {
            field = value;
            if (!value) _sundaysWaited = 0;
        }
    }

    /// <summary>Whether this man has asked for a last try, and it is still to come.</summary>
    internal bool IsLastTryOpen => SystemLocator.QuestSystem.IsOpen(Timeline.lastTryQuest);

    /// <summary>Whether this man has waited in vain for his last try, on one Sunday or more.</summary>
    internal bool HasWaitedInVain => _sundaysWaited > 0;

    /// <summary>Whether this man has given up waiting for his last try, and has written what he wanted to say.</summary>
    internal bool HasGivenUp => _sundaysWaited >= MaxSundaysWaited;

    /// <summary>
    /// Whether the player has agreed to marry this man, at his proposal or by choosing him at a last try. Stays true after a
    /// break-up: if the two make up, they are engaged again.
    /// </summary>
    internal bool IsEngaged => Rival is not null || GLOBAL.BachelorEventBinding.WasCompletedWith(Data, BachelorEvent.Proposal);

    /// <summary>
    /// Whether this man has at least as many points as the first in the <see cref="BachelorRanking"/>. Points beyond the last heart
    /// don't count.
    /// </summary>
    internal bool HasMostPoints => SystemLocator.RelationSystem.Ranking.At(0) is { } first && Level.totalExp >= first.GetLevel().totalExp;

    /// <summary>Whether the player rejected this man before they were a couple. He then never asks for a last try.</summary>
    private bool WasTurnedDown => IsRejected && !GLOBAL.BachelorEventBinding.WasCompletedWith(Data, BachelorEvent.BigBreak);

    private protected override IReadOnlyList<int> HeartThresholds => s_heartThresholds;

    private protected override bool ShowsChanges => !IsRejected;

    /// <summary>
    /// Adds points like <see cref="ActorRelation.AddRelation"/>. If the bachelor is rejected, the next meeting that his points allow
    /// starts at once, rather than in the morning.
    /// </summary>
    public override void AddRelation(int points)
    {
        base.AddRelation(points);
        if (IsRejected) Timeline.Update(this);
    }

    public override string Serialize() => JsonSerializer.Serialize(new
    {
        relationSerializeData = ToSaveData(),
        isRejected = IsRejected,
        hasLastTryInvoke = _rivalId != NoRival,
        hasDoLastTry = HasAskedForLastTry,
        currentLastTryActorID = _rivalId,
        lastTrySundays = _sundaysWaited,
    });

    public override void Deserialize(SavedPart saved)
    {
        base.Deserialize(saved);
        IsRejected = saved.Read("isRejected", false);
        HasAskedForLastTry = saved.Read("hasDoLastTry", false);
        _rivalId = saved.Read("hasLastTryInvoke", false) ? saved.Read("currentLastTryActorID", NoRival) : NoRival;
        _sundaysWaited = saved.ReadAmount("lastTrySundays", min: 0);
    }

    /// <summary>
    /// Finds the man who may ask for a last try before the wedding with this one: the highest-ranked other bachelor with at least
    /// three hearts. Leaves out those who have asked before, whom the player has turned down, or who have left the village. Null if
    /// there is none.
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

    /// <summary>
    /// Counts the Sundays on which this man has waited in vain for his last try. After the last one he gives up, or the player's
    /// wedding would be delayed for ever.
    /// </summary>
    private void CountSundays()
    {
        if (!IsLastTryOpen || Date.Yesterday.GetWeekday() != Weekday.Sun) return;

        // Any cutscene with him on that Sunday starts the count again.
        _sundaysWaited = GLOBAL.BachelorEventBinding.HadCutsceneOn(Data, Date.Yesterday) ? 0 : _sundaysWaited + 1;
        if (HasGivenUp) Timeline.lastTryQuest.CancelForGood();
    }

    private protected override void ChangePoints(int points)
    {
        if (!IsRejected) base.ChangePoints(points);
        else if (Relation < MaxPointsWhenRejected) base.ChangePoints(Math.Min(points, MaxPointsWhenRejected - Relation));
    }
}
