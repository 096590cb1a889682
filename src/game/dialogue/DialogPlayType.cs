namespace dialog;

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
