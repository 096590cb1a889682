using core;
using rules;

namespace actor;

/// <summary>
/// One of somebody's looks in <c>looks.json</c> that he has for a while, wherever he is: his story has taken something from him.
/// </summary>
public sealed class ChangedLook
{
    public required string look { get; init; }
    public required Rule[] when { get; init; }

    // People are also drawn where no game has begun.
    internal bool IsNow => SystemLocator.Get<IScenePlayer>() is not null && when.AllHold();
}
