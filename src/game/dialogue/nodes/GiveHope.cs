using actor;
using core;
using relation;

namespace dialog;

/// <summary>She has thought better of it: whom she has turned down may hope again, and asks her tomorrow.</summary>
public sealed class GiveHope : DialogNode
{
    public required BachelorData Target { get; init; }

    internal override void Do(Action next)
    {
        Romance.Reopen(SystemLocator.RelationSystem.Find(Target));
        next();
    }
}
