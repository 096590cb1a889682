namespace dialog;

/// <summary>How something stands in a talk.</summary>
public enum DialogNodeType
{
    Normal,

    /// <summary>
    /// Begins a part that is said in turn with others, one for each talk. Where one part leads to the next, the talk ends,
    /// and the following talk goes on there: see <see cref="Turns"/>.
    /// </summary>
    SceneSave,
}

/// <summary>How often something is said.</summary>
public enum DialogPlayType
{
    Normal,

    /// <summary>Once, until she closes the game or begins another one. What must stay said for good needs a fact.</summary>
    Once,

    /// <summary>As often as she likes, until she leaves the place.</summary>
    UntilSceneRefresh,

    /// <summary>As often as she likes, until the next morning.</summary>
    UntilNextDay,
}
