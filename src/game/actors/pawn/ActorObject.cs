using System.Numerics;
using actor;
using outfit;
using tovarine.util;

namespace pawn;

/// <summary>
/// The body of somebody in the world: add it to a scene object, and that can walk, act, be dressed and be tapped. The
/// player has one for good. Everybody else borrows hers from the <see cref="PawnPool"/>.
/// </summary>
public sealed class ActorObject : PooledComponent
{
    // Narrower than a cell, so that she slips through every gap that a way leads through.
    private static readonly Shape Feet = new Shape.Circle(0.25f);
    private static readonly Shape Figure = new Shape.Box(1.6f, 3.6f, Middle: new Vector2(0, 1.8f));

    private readonly Component[] _parts;

    public ActorObject(People people, PathFinder findPath, BodyLayers layer = BodyLayers.People)
    {
        var body = new Body(Feet) { Layer = layer };
        var figure = new PersonFigure(people, People.Player);
        Locomotion = new Locomotion(body, figure, findPath) { MeetsWalls = layer == BodyLayers.Player };
        Animation = new AnimationHandler(body, figure, Locomotion);
        Emoticon = new EmoticonHandler(figure);
        _parts =
        [
            Identifier, body, figure, new BodySpriteRender(figure, Identifier), new CostumeRender(people, figure, Identifier),
            Locomotion, Animation, Emoticon, Events, new Sprite { TouchShape = Figure },
        ];
    }

    /// <summary>Whom it shows.</summary>
    public ActorIdentifier Identifier { get; } = new();
    public Locomotion Locomotion { get; }
    public AnimationHandler Animation { get; }
    public EmoticonHandler Emoticon { get; }
    public EventHandler Events { get; } = new();

    protected override void OnCreate()
    {
        foreach (Component part in _parts) Object.Add(part);
    }

    protected internal override void OnGetFromPool()
    {
        Object.IsActive = true;
        Locomotion.Stop();
    }

    protected internal override void OnRelease()
    {
        Object.Name = "Actor Object";
        Identifier.Current = null;
        Locomotion.Stop();
        Locomotion.Unfreeze();
        Events.Clear();
        Emoticon.Clear();
        base.OnRelease();
    }
}
