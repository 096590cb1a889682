using localization;

namespace actor;

/// <summary>One of the villagers. Those whom she can marry, and those who make demands, have a kind of their own.</summary>
public class NPCData : ActorData
{
    public required LocalizeString localizeName { get; init; }

    /// <summary>Whether she is there when a new game begins. The others come with a story.</summary>
    public bool includeFirstProcess { get; init; } = true;

    public sealed override string Name => localizeName;
}
