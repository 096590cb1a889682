using actor;
using tovarine.util;

namespace pawn;

/// <summary>
/// Lends bodies to whoever is to be seen in the world. Where it stands and who listens is for the borrower to say. He
/// forgets it as soon as he has released it: it soon belongs to somebody else.
/// </summary>
public sealed class PawnPool(People people, PathFinder findPath)
{
    // By look: all people share one pool, since each can be dressed as any other. A goose cannot.
    private readonly Dictionary<string, MonoPool<ActorObject>> _bodies = [];

    /// <summary>All bodies that are lent out now, but for geese.</summary>
    public IReadOnlyList<ActorObject> Lent => _bodies.GetValueOrDefault(People.Player)?.Out ?? [];

    /// <summary>A body that has yet to hear whom it shows.</summary>
    public ActorObject Get() => PoolOf(People.Player).Get();

    /// <summary>A body for somebody who is only a look, without a name or a life of his own.</summary>
    public ActorObject Get(string look)
    {
        bool isGoose = people.Find(look) is { IsGoose: true };
        ActorObject pawn = PoolOf(isGoose ? look : People.Player).Get();
        pawn.Object.Name = look;
        pawn.Object.Get<PersonFigure>()?.Show(look);
        return pawn;
    }

    /// <summary>A body for a villager, or a double of the player in what she wears.</summary>
    public ActorObject Get(IActor actor)
    {
        ActorObject pawn = Get();
        pawn.Object.Name = actor.Name;
        pawn.Identifier.Current = actor;
        return pawn;
    }

    /// <summary>Takes back also those that somebody has forgotten.</summary>
    public void ReleaseAll()
    {
        foreach (MonoPool<ActorObject> bodies in _bodies.Values) bodies.ReleaseAll();
    }

    private MonoPool<ActorObject> PoolOf(string look)
    {
        if (!_bodies.TryGetValue(look, out MonoPool<ActorObject>? bodies)) _bodies[look] = bodies = new(() => Make(look));
        return bodies;
    }

    private ActorObject Make(string look)
    {
        SceneObject home = Stage.Current.Persistent.Add("Actor Object");
        return home.Add(new ActorObject(people, findPath, look: look));
    }
}
