using actor;
using core;
using pawn;

namespace outfit;

/// <summary>
/// Dresses a figure in the player's clothes, each time it begins to represent the player character. Call
/// <see cref="IPlayerActor.UpdateClothes"/> after a change of clothes.
/// </summary>
public sealed class CostumeRender(PersonPictures personPictures, PersonFigure figure, ActorIdentifier identifier) : Component
{
    protected override void OnCreate() => identifier.OnActorChange += UpdateClothes;

    private void UpdateClothes(IActor? actor)
    {
        if (actor is IPlayerActor)
        {
            figure.Wear(personPictures.PlayerDoll(SystemLocator.CostumeSystem.Loadout.Equipped.Select(static costume => costume.id)));
        }
    }
}
