using item;
using localization;

namespace minigame;

/// <summary>What authors say about a game in which she makes something.</summary>
public abstract record MakingData
{
    public required string name { get; init; }
    public required CalculateQuality calculateQuality { get; init; }

    /// <summary>What she gets when it goes wrong.</summary>
    public required ItemData itemFail { get; init; }
    public required Sound minigameSong { get; init; }

    /// <summary>What is heard under it, if anything.</summary>
    public Sound? lastingSound { get; init; }

    /// <summary>On the button that begins.</summary>
    public required Wording play { get; init; }

    /// <summary>What the longest key is called.</summary>
    public required Wording space { get; init; }

    // In large letters, when it is over.
    public required Wording done { get; init; }
    public required Wording failed { get; init; }

    /// <summary>What everybody says about it, by how good it got.</summary>
    public required Dictionary<ItemQuality, Wording> remarks { get; init; }

    /// <summary>The same when it has gone wrong.</summary>
    public required Wording failedRemark { get; init; }

    /// <summary>What she reads when it has gone wrong.</summary>
    public required Wording textGagal { get; init; }

    /// <summary>The same in a lesson, where she may try again.</summary>
    public required Wording textCobaLagi { get; init; }

    /// <summary>What she may want to know for the next time.</summary>
    public required Wording[] hints { get; init; }

    public override string ToString() => name;
}
