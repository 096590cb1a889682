using actor;
using tovarine.util;

namespace pawn;

/// <summary>
/// Object pool of the characters' bodies. The borrower positions the body and subscribes to its events. Don't use a body after
/// releasing it, as it soon shows another character.
/// </summary>
public sealed class PawnPool(PersonPictures personPictures, PathFinder findPath)
{
    // Pools by look. All people share one, since each body can be dressed as any person. Each goose has its own.
    private readonly Dictionary<string, MonoPool<ActorObject>> _bodies = [];

    /// <summary>All bodies in use, by villagers or by cutscenes, except geese.</summary>
    public IReadOnlyList<ActorObject> BodiesInUse => _bodies.GetValueOrDefault(PersonPictures.Player)?.InUse ?? [];

    /// <summary>Borrows a body without a character. The caller assigns one.</summary>
    public ActorObject Get() => PoolOf(PersonPictures.Player).Get();

    /// <summary>Borrows a body for a look that belongs to no villager.</summary>
    public ActorObject Get(string look)
    {
        bool isGoose = personPictures.Find(look) is { IsGoose: true };
        ActorObject pawn = PoolOf(isGoose ? look : PersonPictures.Player).Get();
        pawn.Object.Name = look;
        pawn.Object.Get<PersonFigure>()?.Show(look);
        return pawn;
    }

    /// <summary>Borrows a body for a villager, or for a double of the player character in her current clothes.</summary>
    public ActorObject Get(IActor actor)
    {
        ActorObject pawn = Get();
        pawn.Object.Name = actor.Name;
        pawn.Identifier.Current = actor;
        return pawn;
    }

    /// <summary>Takes back all bodies, including those that were never released.</summary>
    public void ReleaseAll()
    {
        foreach (MonoPool<ActorObject> bodies in _bodies.Values) bodies.ReleaseAll();
    }

    private MonoPool<ActorObject> PoolOf(string look)
    {
        if (!_bodies.TryGetValue(look, out MonoPool<ActorObject>? bodies)) _bodies[look] = bodies = new(() => CreateBody(look));
        return bodies;
    }

    private ActorObject CreateBody(string look)
    {
        SceneObject sceneObject = Stage.Current.Persistent.Add("Actor Object");
        return sceneObject.Add(new ActorObject(personPictures, findPath, look: look));
    }
}
