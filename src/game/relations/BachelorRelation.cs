using System.Text.Json;
using actor;
using core;

namespace relation;

/// <summary>How fond a man whom she can marry is of her. It takes longer than with friends, and can go further.</summary>
public sealed class BachelorRelation(IActor actor) : ActorRelation(actor)
{
    // Whom she has turned down never comes closer than this.
    private const int MostWhenRejected = 350;

    private static readonly int[] s_hearts = [85, 185, 445, 889, 1345, 1500];

    // His last try belongs to a story that is still to be written. Saves know of it already.
    private bool _hasLastTryInvoke;
    private bool _hasDoLastTry;
    private int _currentLastTryActorID;

    /// <summary>She has told him that they will not be a couple.</summary>
    public bool IsRejected { get; internal set; }

    private protected override IReadOnlyList<int> Hearts => s_hearts;

    /// <summary>After she has turned him down he says nothing of it any more.</summary>
    public override void AddRelation(int points)
    {
        if (!IsRejected) base.AddRelation(points);
        else if (Relation < MostWhenRejected) Change(Math.Min(points, MostWhenRejected - Relation));
    }

    public override string Serialize() => JsonSerializer.Serialize(new
    {
        relationSerializeData = Write(),
        isRejected = IsRejected,
        hasLastTryInvoke = _hasLastTryInvoke,
        hasDoLastTry = _hasDoLastTry,
        currentLastTryActorID = _currentLastTryActorID,
    });

    public override void Deserialize(SavedPart saved)
    {
        base.Deserialize(saved);
        IsRejected = saved.Read("isRejected", false);
        _hasLastTryInvoke = saved.Read("hasLastTryInvoke", false);
        _hasDoLastTry = saved.Read("hasDoLastTry", false);
        _currentLastTryActorID = saved.Read("currentLastTryActorID", 0);
    }
}
