using System.Numerics;

namespace environment;

/// <summary>
/// Creates everything that is visible in a place: the ground or the room, and all objects. <see cref="PlaceBuilder"/> adds what
/// the player can interact with.
/// </summary>
/// <param name="scene">Scene to which everything is added.</param>
/// <param name="place">The place to show.</param>
/// <param name="world">Current grid of the place. If null, its initial grid is shown.</param>
public sealed class PlaceScenery(Scene scene, SceneData place, WorldGrid? world = null)
{
    // Positions of the texts on a signpost, relative to its foot, in drawing units.
    private static readonly Vector2[] s_boards = [new(1, 59), new(-1, 42)];
    private static readonly TextStyle s_painted = new("PelundiRounded-SemiBold", 8.3f, Color.Hex("#4A2F3A"));

    /// <summary>The objects of the place with their scene objects. Empty before <see cref="Show"/>.</summary>
    public IReadOnlyList<(PlaceObject Thing, SceneObject Place)> Things { get; private set; } = [];

    /// <summary>Shows the grid of the place. Null if it has none, and before <see cref="Show"/>.</summary>
    public GridObjectMapHandler? Grid { get; private set; }

    public void Show()
    {
        PlaceLayout layout = place.layout ?? throw new InvalidOperationException($"{place} has no layout.");
        ExtendSideways(layout.ground ?? scene.Stage.Pictures.Get("places/home/ground/around-house"));
        if (layout.ground is { } ground) PutGround(ground, 0, ground.Bounds.Height);
        if (layout.room is not null) BuildRoom(new RoomTiles(layout.room));
        PlaceRoom? house = place.CanBeFurnished ? layout.room : null;
        if ((world ?? place.ToWorldGrid()) is { } grid) Grid = scene.Add("grid").Add(new GridObjectMapHandler(grid, house));
        Things = [.. layout.things.Select(thing => (thing, Put(thing).Object))];
        PlaceAnimations.Add(scene);
        scene.Add("visits").Add(new ConditionalObjects([.. Things.Where(static thing => thing.Thing.IsVisitor)]));
    }

    /// <summary>Adds another object to a place that has been built already.</summary>
    public void Add(PlaceObject thing) => PlaceLights.Add(Put(thing), thing.picture);

    /// <summary>
    /// Continues the ground at both sides, mirrored, for windows that are wider than the place. Beside a room, dark leaves are
    /// shown.
    /// </summary>
    private void ExtendSideways(Picture ground)
    {
        float width = ground.Bounds.Width, height = ground.Bounds.Height;
        PutGround(ground, 0, height).IsMirrored = true;
        PutGround(ground, 2 * width, height).IsMirrored = true;
    }

    private void BuildRoom(RoomTiles room)
    {
        PictureStore pictures = scene.Stage.Pictures;
        Rect all = room.Bounds;
        PutGround(pictures.FromTiles($"{place}: room", all, room.Lay()), 0, all.Height);
        Put(pictures.FromSvg($"{place}: shade", room.Floor, () => Shade(room.Floor)), 0, all.Height, Layer.Ground);
    }

    /// <summary>SVG with soft shadows on the floor along the back wall and the left wall.</summary>
    private static string Shade(Rect floor) => $"""
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {floor.Width} {floor.Height}">
        <linearGradient id="below" x2="0" y2="1">
        <stop stop-color="#4A2F3A" stop-opacity=".25"/><stop offset="1" stop-color="#4A2F3A" stop-opacity="0"/>
        </linearGradient>
        <linearGradient id="beside">
        <stop stop-color="#4A2F3A" stop-opacity=".25"/><stop offset="1" stop-color="#4A2F3A" stop-opacity="0"/>
        </linearGradient>
        <rect width="{floor.Width}" height="13" fill="url(#below)"/><rect width="11" height="{floor.Height}" fill="url(#beside)"/>
        </svg>
        """;

    /// <summary>Adds a ground picture below everything else, including floors that the player has laid.</summary>
    private Sprite PutGround(Picture picture, float x, float y)
    {
        Sprite ground = Put(picture, x, y, Layer.Ground);
        ground.Order = -2;
        return ground;
    }

    private Sprite Put(PlaceObject thing)
    {
        Sprite sprite = Put(thing.picture, thing.at.X, thing.at.Y + thing.Overhang, thing.layer);
        sprite.Lift = (thing.lift - thing.Overhang) / WorldDrawable.DrawingUnits;
        sprite.IsMirrored = thing.isMirrored;
        foreach ((Vector2 board, string words) in s_boards.Zip(thing.words, (board, words) => (board, (string)words)))
        {
            SceneObject paint = sprite.Object.AddChild("words");
            paint.LocalPosition = new Vector3(board.X, 0, 0) / WorldDrawable.DrawingUnits;
            paint.Add(new WorldLabel(words, s_painted) { Lift = sprite.Lift + board.Y / WorldDrawable.DrawingUnits });
        }
        return sprite;
    }

    private Sprite Put(Picture picture, float x, float y, Layer layer = Layer.Standing)
    {
        SceneObject thing = scene.Add(picture.Name);
        thing.Position = new Vector3(x, y, 0) / WorldDrawable.DrawingUnits;
        return thing.Add(new Sprite { Picture = picture, Layer = layer });
    }
}
