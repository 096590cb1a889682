using actor;
using core;
using relation;

namespace dialog;

/// <summary>Gives a rejected bachelor another chance. He asks the player again on the next day.</summary>
public sealed class ReviveBachelor : DialogNode
{
    public required BachelorData Target { get; init; }

    internal override void Run(Action next)
    {
        Romance.ReviveAndAskAgain(SystemLocator.RelationSystem.Find(Target));
        next();
    }
}
