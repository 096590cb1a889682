using System.Text.Json;
using actor;
using core;
using time;

namespace relation;

/// <summary>
/// How fond a man whom she can marry is of her. It takes longer than with friends, and can go further: how far stands in his
/// <see cref="RelationEventTimeline"/>.
/// </summary>
public sealed class BachelorRelation(IActor actor) : ActorRelation(actor)
{
    // Whom she has turned down never comes closer than this.
    private const int MostWhenRejected = 350;

    // Some saves say -1 instead.
    private const int Nobody = 0;

    private static readonly int[] s_hearts = [85, 185, 445, 889, 1345, 1500];

    // For how many he waits until he has to say it some other way.
    private const int MostSundays = 2;

    private int _rivalId = Nobody;
    private int _sundaysWaited;

    public BachelorData Data { get; } = (BachelorData)actor.Data;
    public RelationEventTimeline Timeline { get; } = Stage.Current.Content.Get<RelationEventTimeline>(actor.Data.name);

    /// <summary>She has told him that they will not be a couple.</summary>
    public bool IsRejected { get; internal set; }

    /// <summary>She has had to decide between this one and somebody else, or still has to. If she has, it was for this one.</summary>
    public bool HasLastTryInvoke { get; private set; }

    /// <summary>He has asked to see her once more, since she was about to marry somebody else.</summary>
    public bool HasDoLastTry
    {
        get;
        internal set
        {
            field = value;
            if (!value) _sundaysWaited = 0;
        }
    }

    /// <summary>She has not come to hear him.</summary>
    internal bool HasWaited => _sundaysWaited > 0;

    /// <summary>The same for so long that he has written it.</summary>
    internal bool HasWritten => _sundaysWaited >= MostSundays;

    /// <summary>Nobody speaks of her wedding on the same day.</summary>
    internal bool HasWrittenToday => HasWritten && Date.Yesterday.GetWeekday() == Weekday.Sun;

    /// <summary>Who else it was. Null forgets that there has been anybody.</summary>
    public BachelorRelation? Rival
    {
        get => SystemLocator.ActorSystem.TryGetActor(_rivalId, out IActor? rival)
            ? SystemLocator.RelationSystem.Records[rival] as BachelorRelation
            : null;
        internal set => (_rivalId, HasLastTryInvoke) = (value?.Actor.Data.id ?? Nobody, value is not null);
    }

    /// <summary>She has said yes to him: when he proposed, or when she had to decide.</summary>
    internal bool IsPromised => HasLastTryInvoke || GLOBAL.BachelorEventBinding.HasHad(Data, BachelorEvent.Proposal);

    /// <summary>She has told him no before they were ever a couple, and he leaves it at that.</summary>
    private bool HasLetItBe => IsRejected && !GLOBAL.BachelorEventBinding.HasHad(Data, BachelorEvent.BigBreak);

    /// <summary>He is to see her once more, and she has yet to decide.</summary>
    internal bool IsAsking => new RegisterQuest(Timeline.lastTryQuest).IsAhead;

    /// <summary>Nobody is fonder of her, but for those whom she has turned down.</summary>
    internal bool IsFondest => SystemLocator.RelationSystem.Ranking.At(0) is { } first && Level.totalExp >= first.GetLevel().totalExp;

    /// <summary>She has decided for him, or does not have to: nobody else is fond enough to ask her once more.</summary>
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

    /// <summary>Of all others with three hearts the fondest who has not asked her yet.</summary>
    internal BachelorRelation? FindRival()
    {
        ActorSystem people = SystemLocator.ActorSystem;
        return SystemLocator.RelationSystem.Ranking
            .Where(other => other != Actor && !people.IsBanned(other))
            .Select(static other => (BachelorRelation)SystemLocator.RelationSystem.Records[other])
            .FirstOrDefault(static other => !other.HasDoLastTry && !other.HasLetItBe && other.Relation >= s_hearts[2]);
    }

    internal override void BeginDay()
    {
        base.BeginDay();
        CountSundays();
        Timeline.Update(this);
    }

    /// <summary>Nobody is engaged for ever because she does not come to hear another man.</summary>
    private void CountSundays()
    {
        if (!IsAsking || Date.Yesterday.GetWeekday() != Weekday.Sun) return;

        _sundaysWaited = GLOBAL.BachelorEventBinding.HasMet(Data, Date.Yesterday) ? 0 : _sundaysWaited + 1; // she may have come for less
        if (HasWritten) Timeline.lastTryQuest.LetPass();
    }

    private protected override void Change(int points)
    {
        if (!IsRejected) base.Change(points);
        else if (Relation < MostWhenRejected) base.Change(Math.Min(points, MostWhenRejected - Relation));
    }
}
