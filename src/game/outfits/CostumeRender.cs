using actor;
using core;
using pawn;

namespace outfit;

/// <summary>
/// Dresses a body in what the player wears, each time it is told that it stands for her. Whoever changes her clothes
/// tells it once more.
/// </summary>
public sealed class CostumeRender(People people, PersonFigure figure, ActorIdentifier identifier) : Component
{
    protected override void OnCreate() => identifier.OnActorChange += Dress;

    private void Dress(IActor? actor)
    {
        if (actor is IPlayerActor)
        {
            figure.Wear(people.DressedDoll(SystemLocator.CostumeSystem.Loadout.Equipped.Select(static costume => costume.id)));
        }
    }
}
