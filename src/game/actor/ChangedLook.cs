using core;
using rules;

namespace actor;

/// <summary>A look from <c>looks.json</c> that a character has in all places while its rules hold, because of the story.</summary>
public sealed class ChangedLook
{
    public required string look { get; init; }
    public required Rule[] when { get; init; }

    // Characters are also drawn before the game systems exist. Rules can't be evaluated then.
    internal bool IsActive => SystemLocator.Get<ICutscenePlayer>() is not null && when.AllHold();
}
