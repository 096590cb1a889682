using System.Numerics;
using actor;
using outfit;
using tovarine.util;

namespace pawn;

/// <summary>
/// The body of somebody in the world: add it to a scene object, and that can walk, act, be dressed and be tapped. The
/// player has one for good. Everybody else borrows his from the <see cref="PawnPool"/>.
/// </summary>
public sealed class ActorObject : PooledComponent
{
    // Narrower than a cell, to slip through every gap that a way leads through.
    private static readonly Shape Feet = new Shape.Circle(0.25f);

    // Where it is tapped: up to the hair of the tallest.
    private const float TouchWidth = 1.6f, TouchHeight = 4.2f;

    private readonly Component[] _parts;
    private readonly IFigure _figure;

    /// <param name="people">Who looks how.</param>
    /// <param name="findPath">How it finds its way.</param>
    /// <param name="layer">Whether it is the player's.</param>
    /// <param name="look">Whom of the <paramref name="people"/> it looks like until it stands for somebody.</param>
    public ActorObject(People people, PathFinder findPath, BodyLayers layer = BodyLayers.People, string look = People.Player)
    {
        var body = new Body(Feet) { Layer = layer };
        IFigure figure = _figure = people.Find(look) is { IsGoose: true } ? new GooseFigure() : new PersonFigure(people, look);
        Locomotion = new Locomotion(body, figure, findPath) { MeetsWalls = layer == BodyLayers.Player };
        Animation = new AnimationHandler(body, figure, Locomotion);
        Emoticon = new EmoticonHandler(() => figure.Height);
        _parts =
        [
            Identifier, body, (Component)figure, .. Wardrobe(people, figure),
            Locomotion, Animation, Emoticon, Events, new Sprite { TouchShape = OutlineOf(figure) },
        ];
    }

    /// <summary>From its feet to the top of its head, as it stands, sits or lies.</summary>
    public float Height => _figure.Height;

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
        Locomotion.Unfreeze();
        Locomotion.Speed = Locomotion.UsualSpeed;
        Events.Clear();
        Emoticon.Clear();
        base.OnRelease();
    }

    /// <summary>Dresses it like whoever it stands for. A goose wears what it always wears.</summary>
    private Component[] Wardrobe(People people, IFigure figure) =>
        figure is PersonFigure person
            ? [new BodySpriteRender(person, Identifier), new CostumeRender(people, person, Identifier), new Pastime(people, person)]
            : [];

    private static Shape.Box OutlineOf(IFigure figure)
    {
        float height = figure is GooseFigure ? figure.Height : TouchHeight;
        return new Shape.Box(TouchWidth, height, Middle: new Vector2(0, height / 2));
    }
}
