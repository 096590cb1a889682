using actor;
using core;
using relation;

namespace dialog;

/// <summary>She has thought better of it: whom she has turned down may hope again.</summary>
public sealed class GiveHope : DialogNode
{
    public required BachelorData Target { get; init; }

    internal override void Do(Action next)
    {
        SystemLocator.RelationSystem.ReviveBachelor(SystemLocator.RelationSystem.Find(Target).Actor);
        next();
    }
}
