using item;
using localization;

namespace minigame;

/// <summary>Settings and texts that cooking and crafting have in common.</summary>
public abstract record MakingData
{
    public required string name { get; init; }
    public required CalculateQuality calculateQuality { get; init; }

    /// <summary>Item that the player gets after a failure.</summary>
    public required ItemData itemFail { get; init; }
    public required Sound minigameSong { get; init; }

    /// <summary>Sound that plays under the music, or null.</summary>
    public Sound? lastingSound { get; init; }

    /// <summary>Label of the button that starts the game.</summary>
    public required BilingualText play { get; init; }

    /// <summary>Name of the space bar.</summary>
    public required BilingualText space { get; init; }

    // Large text at the end of the game.
    public required BilingualText done { get; init; }
    public required BilingualText failed { get; init; }

    /// <summary>Comments on the result, by its quality.</summary>
    public required Dictionary<ItemQuality, BilingualText> remarks { get; init; }

    /// <summary>Comment on a failure.</summary>
    public required BilingualText failedRemark { get; init; }

    /// <summary>Message after a failure.</summary>
    public required BilingualText textGagal { get; init; }

    /// <summary>Message after a failure in a tutorial, before the player tries again.</summary>
    public required BilingualText textCobaLagi { get; init; }

    /// <summary>Tips. One of them is shown with each finished item.</summary>
    public required BilingualText[] hints { get; init; }

    public override string ToString() => name;
}
