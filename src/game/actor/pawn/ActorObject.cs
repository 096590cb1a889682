using System.Numerics;
using actor;
using outfit;
using tovarine.util;

namespace pawn;

/// <summary>
/// Body of a character in the world. Add it to a scene object to let that walk, act, wear clothes and be tapped. The player
/// character has her own body. All others borrow theirs from the <see cref="PawnPool"/>.
/// </summary>
public sealed class ActorObject : PooledComponent
{
    // Narrower than a grid cell, so that the body fits through every gap on a path.
    private static readonly Shape s_feetShape = new Shape.Circle(0.25f);

    // Size of the touch area, up to the hair of the tallest character.
    private const float TouchWidth = 1.6f, TouchHeight = 4.2f;

    private readonly Component[] _components;
    private readonly IFigure _figure;

    /// <param name="personPictures">Draws the characters.</param>
    /// <param name="findPath">Finds paths in the current place.</param>
    /// <param name="layer">Collision layer, which distinguishes the player character from all others.</param>
    /// <param name="look">Key of the look in <paramref name="personPictures"/> until a character is assigned.</param>
    public ActorObject(
        PersonPictures personPictures, PathFinder findPath, BodyLayers layer = BodyLayers.People, string look = PersonPictures.Player)
    {
        var body = new Body(s_feetShape) { Layer = layer };
        bool isGoose = personPictures.Find(look) is { IsGoose: true };
        IFigure figure = _figure = isGoose ? new GooseFigure() : new PersonFigure(personPictures, look);
        Locomotion = new Locomotion(body, figure, findPath) { CollidesWithWalls = layer == BodyLayers.Player };
        Animation = new AnimationHandler(body, figure, Locomotion);
        Emoticon = new EmoticonHandler(() => figure.Height);
        _components =
        [
            Identifier, body, (Component)figure, .. CreatePersonComponents(personPictures, figure),
            Locomotion, Animation, Emoticon, Events, new Sprite { TouchShape = TouchShapeOf(figure) },
        ];
    }

    /// <inheritdoc cref="IFigure.Height"/>
    public float Height => _figure.Height;

    /// <summary>Holds the character that this body shows.</summary>
    public ActorIdentifier Identifier { get; } = new();
    public Locomotion Locomotion { get; }
    public AnimationHandler Animation { get; }
    public EmoticonHandler Emoticon { get; }
    public EventHandler Events { get; } = new();

    protected override void OnCreate()
    {
        foreach (Component component in _components) Object.Add(component);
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
        Locomotion.Speed = Locomotion.DefaultSpeed;
        Events.Clear();
        Emoticon.Clear();
        base.OnRelease();
    }

    /// <summary>Creates the components for clothes and idle clips. A goose has none.</summary>
    private Component[] CreatePersonComponents(PersonPictures personPictures, IFigure figure)
    {
        if (figure is not PersonFigure person) return [];

        return
        [
            new BodySpriteRender(person, Identifier),
            new CostumeRender(personPictures, person, Identifier),
            new IdleBehaviour(personPictures, person),
        ];
    }

    private static Shape.Box TouchShapeOf(IFigure figure)
    {
        float height = figure is GooseFigure ? figure.Height : TouchHeight;
        return new Shape.Box(TouchWidth, height, Center: new Vector2(0, height / 2));
    }
}
