using pawn;

namespace actor;

/// <summary>Lets a body look like whoever it stands for now.</summary>
public sealed class BodySpriteRender(PersonFigure figure, ActorIdentifier identifier) : Component
{
    // Both end with the body. And it must hear of its next actor also while it waits in the pool.
    protected override void OnCreate() => identifier.OnActorChange += Show;

    private void Show(IActor? actor)
    {
        if (actor is not null) figure.Show(actor.Data.look);
    }
}
