using actor;
using core;
using relation;

namespace dialog;

/// <summary>Gives a rejected bachelor another chance. He asks the player again on the next day.</summary>
public sealed class GiveHope : DialogNode
{
    public required BachelorData Target { get; init; }

    internal override void Do(Action next)
    {
        Romance.Reopen(SystemLocator.RelationSystem.Find(Target));
        next();
    }
}
