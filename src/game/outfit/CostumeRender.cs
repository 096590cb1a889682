using actor;
using core;
using pawn;

namespace outfit;

/// <summary>
/// Dresses a figure in the player's clothes, each time it begins to represent the player character. Call
/// <see cref="IPlayerActor.DressAnew"/> after a change of clothes.
/// </summary>
public sealed class CostumeRender(PersonPictures personPictures, PersonFigure figure, ActorIdentifier identifier) : Component
{
    protected override void OnCreate() => identifier.OnActorChange += Dress;

    private void Dress(IActor? actor)
    {
        if (actor is IPlayerActor)
        {
            figure.Wear(personPictures.DressedDoll(SystemLocator.CostumeSystem.Loadout.Equipped.Select(static costume => costume.id)));
        }
    }
}
