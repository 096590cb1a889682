using actor;

namespace pawn;

/// <summary>Holds the character that a pooled body shows. Components that dress the body listen to it.</summary>
public sealed class ActorIdentifier : Component
{
    /// <summary>The character, or null while the body has none.</summary>
    public IActor? Current
    {
        get;
        set
        {
            field = value;
            OnActorChange.RaiseSafely(value, Stage.Log);
        }
    }

    /// <summary>Raised at each assignment, even if the character is the same.</summary>
    public event Action<IActor?>? OnActorChange;
}
