namespace cutscene;

/// <summary>What becomes of a villager when the scene is over that he has played in.</summary>
public enum AfterFinishMode
{
    /// <summary>He is wherever the plan of his day wants him.</summary>
    Resume,

    /// <inheritdoc cref="Resume"/>
    ResumeAtRelativePosition,

    /// <inheritdoc cref="Resume"/>
    HideUntilRefreshScene,

    /// <summary>He stays where the scene has left him until she goes to another place.</summary>
    KeepUntilRefreshScene,
}
