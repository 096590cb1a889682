using actor;
using tovarine.util;

namespace pawn;

/// <summary>Lends bodies to whoever is to be seen in the world. Where it stands, whom it shows and who listens is for the borrower to say.</summary>
public sealed class PawnPool(People people, PathFinder findPath)
{
    private readonly MonoPool<ActorObject> _bodies = new(() => Stage.Current.Persistent.Add("Actor Object").Add(new ActorObject(people, findPath)));

    public ActorObject Get() => _bodies.Get();

    /// <summary>Takes a body back. Forget it at once: it soon belongs to somebody else.</summary>
    public void Release(ActorObject pawn) => _bodies.Release(pawn);
}
