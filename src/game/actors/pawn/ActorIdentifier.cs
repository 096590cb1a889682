using actor;

namespace pawn;

/// <summary>Says whom a body shows. Bodies are lent to one after the other; what dresses them listens here.</summary>
public sealed class ActorIdentifier : Component
{
    /// <summary>Null shows nobody: the body waits for its next actor.</summary>
    public IActor? Current
    {
        get;
        set
        {
            field = value;
            OnActorChange.Tell(value, Stage.Log);
        }
    }

    /// <summary>Comes each time somebody is named, also the same one again.</summary>
    public event Action<IActor?>? OnActorChange;
}
