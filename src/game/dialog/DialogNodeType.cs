namespace dialog;

/// <summary>How a node belongs to the dialogue.</summary>
public enum DialogNodeType
{
    Normal,

    /// <summary>
    /// Begins a part that takes turns with others, one part per dialogue. Where one part leads to the next, the dialogue ends,
    /// and the following dialogue begins there. See <see cref="DialogRotation"/>.
    /// </summary>
    SceneSave,
}

/// <summary>How often a node can play.</summary>
public enum DialogPlayType
{
    Normal,

    /// <summary>
    /// Once, until the player starts or loads a game: it isn't stored in saved games. To exclude a node forever, use a fact.
    /// </summary>
    Once,

    /// <summary>Any number of times until the player leaves the place, then no more.</summary>
    UntilSceneRefresh,

    /// <summary>Any number of times until the next day, then no more.</summary>
    UntilNextDay,
}
