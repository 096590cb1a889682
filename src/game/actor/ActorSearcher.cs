using core;
using relation;

namespace actor;

/// <summary>Refers to a character in content: a fixed one, or the bachelor to whom the player is closest at that time.</summary>
public readonly record struct ActorSearcher(ActorSearcherType type, ActorData? data = null)
{
    /// <summary>Finds the character, or returns null if there is none now.</summary>
    public IActor? Get() => type switch
    {
        ActorSearcherType.OneActor => data is null ? null : SystemLocator.ActorSystem.FindActor(data),
        ActorSearcherType.BestBachelor => BachelorAt(0),
        ActorSearcherType.Best2ndBachelor => BachelorAt(1),
        ActorSearcherType.Best3rdBachelor => BachelorAt(2),
        _ => null,
    };

    /// <summary>Parses the form used in content: a name, or "best bachelor".</summary>
    public static ActorSearcher Parse(string text, ContentNames names) => text switch
    {
        "best bachelor" => new(ActorSearcherType.BestBachelor),
        "second bachelor" => new(ActorSearcherType.Best2ndBachelor),
        "third bachelor" => new(ActorSearcherType.Best3rdBachelor),
        _ => new(ActorSearcherType.OneActor, names.Get<ActorData>(text)),
    };

    /// <summary>The bachelor with this rank, or null if there is none or the player has rejected him.</summary>
    private static IActor? BachelorAt(int rank) =>
        SystemLocator.RelationSystem.Ranking.At(rank) is { } bachelor && !bachelor.IsRejected() ? bachelor : null;
}

/// <summary>How an <see cref="ActorSearcher"/> finds the character: a fixed one, or the bachelor at this rank.</summary>
public enum ActorSearcherType { OneActor, BestBachelor, Best2ndBachelor, Best3rdBachelor }
