namespace cutscene;

/// <summary>What a villager does after a cutscene in which he was an actor.</summary>
public enum AfterFinishMode
{
    /// <summary>Goes on with his daily schedule.</summary>
    Resume,

    /// <summary>Same effect as <see cref="Resume"/>. Not used by the game.</summary>
    ResumeAtRelativePosition,

    /// <summary>Same effect as <see cref="Resume"/>. Not used by the game.</summary>
    HideUntilRefreshScene,

    /// <summary>Stays where the cutscene has left him, until the player leaves the place.</summary>
    KeepUntilRefreshScene,
}
