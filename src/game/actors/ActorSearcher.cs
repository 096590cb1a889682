using core;
using relation;

namespace actor;

/// <summary>Names somebody where authors need not know yet who it will be: this person, or whoever is closest to her heart.</summary>
public readonly record struct ActorSearcher(ActorSearcherType type, ActorData? data = null)
{
    /// <summary>Who it is now, or null when there is nobody like that.</summary>
    public IActor? Get() => type switch
    {
        ActorSearcherType.OneActor => data is null ? null : SystemLocator.ActorSystem.FindActor(data),
        ActorSearcherType.BestBachelor => BachelorAt(0),
        ActorSearcherType.Best2ndBachelor => BachelorAt(1),
        ActorSearcherType.Best3rdBachelor => BachelorAt(2),
        _ => null,
    };

    /// <summary>Reads it as authors write it: a name, or "best bachelor".</summary>
    public static ActorSearcher Parse(string text, ContentNames names) => text switch
    {
        "best bachelor" => new(ActorSearcherType.BestBachelor),
        "second bachelor" => new(ActorSearcherType.Best2ndBachelor),
        "third bachelor" => new(ActorSearcherType.Best3rdBachelor),
        _ => new(ActorSearcherType.OneActor, names.Get<ActorData>(text)),
    };

    /// <summary>Whom she has turned down is not close to her heart, even if there is nobody else.</summary>
    private static IActor? BachelorAt(int rank) =>
        SystemLocator.RelationSystem.Ranking.At(rank) is { } man && !man.IsRejected() ? man : null;
}

public enum ActorSearcherType { OneActor, BestBachelor, Best2ndBachelor, Best3rdBachelor }
