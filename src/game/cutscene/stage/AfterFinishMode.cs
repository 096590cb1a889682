namespace cutscene;

/// <summary>What a villager does after a cutscene in which he was an actor.</summary>
public enum AfterFinishMode
{
    /// <summary>Goes on with his daily schedule.</summary>
    Resume,

    /// <inheritdoc cref="Resume"/>
    ResumeAtRelativePosition,

    /// <inheritdoc cref="Resume"/>
    HideUntilRefreshScene,

    /// <summary>Stays where the cutscene has left him, until the player leaves the place.</summary>
    KeepUntilRefreshScene,
}
