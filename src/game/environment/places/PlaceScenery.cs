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
    private static readonly Vector2[] s_boardPositions = [new(1, 59), new(-1, 42)];
    private static readonly TextStyle s_boardStyle = new("PelundiRounded-SemiBold", 8.3f, Color.Hex("#4A2F3A"));

    /// <summary>The objects of the place with their scene objects. Empty before <see cref="Show"/>.</summary>
    public IReadOnlyList<(PlaceObject Object, SceneObject SceneObject)> PlaceObjects { get; private set; } = [];

    /// <summary>Shows the grid of the place. Null if it has none, and before <see cref="Show"/>.</summary>
    public GridObjectMapHandler? Grid { get; private set; }

    public void Show()
    {
        PlaceLayout layout = place.layout ?? throw new InvalidOperationException($"{place} has no layout.");
        ExtendSideways(layout.ground ?? scene.Stage.Pictures.Get("places/home/ground/around-house"));
        if (layout.ground is { } ground) AddGround(ground, 0, ground.Bounds.Height);
        if (layout.room is not null) BuildRoom(new RoomTiles(layout.room));
        PlaceRoom? house = place.CanBeFurnished ? layout.room : null;
        if ((world ?? place.ToWorldGrid()) is { } grid) Grid = scene.Add("grid").Add(new GridObjectMapHandler(grid, house));
        PlaceObjects = [.. layout.things.Select(placeObject => (placeObject, AddSprite(placeObject).Object))];
        PlaceAnimations.Add(scene);
        scene.Add("conditional objects")
            .Add(new ConditionalObjects([.. PlaceObjects.Where(static placeObject => placeObject.Object.IsConditional)]));
    }

    /// <summary>Adds another object to a place that has been built already.</summary>
    public void Add(PlaceObject placeObject) => PlaceLights.Add(AddSprite(placeObject), placeObject.picture);

    /// <summary>
    /// Continues the ground at both sides, mirrored, for windows that are wider than the place. Beside a room, dark leaves are
    /// shown.
    /// </summary>
    private void ExtendSideways(Picture ground)
    {
        float width = ground.Bounds.Width, height = ground.Bounds.Height;
        AddGround(ground, 0, height).IsMirrored = true;
        AddGround(ground, 2 * width, height).IsMirrored = true;
    }

    private void BuildRoom(RoomTiles room)
    {
        PictureStore pictures = scene.Stage.Pictures;
        Rect bounds = room.Bounds;
        AddGround(pictures.FromTiles($"{place}: room", bounds, room.Compose()), 0, bounds.Height);
        AddSprite(pictures.FromSvg($"{place}: shade", room.Floor, () => CreateShadowSvg(room.Floor)), 0, bounds.Height, Layer.Ground);
    }

    /// <summary>SVG with soft shadows on the floor along the back wall and the left wall.</summary>
    private static string CreateShadowSvg(Rect floor) => $"""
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
    private Sprite AddGround(Picture picture, float x, float y)
    {
        Sprite ground = AddSprite(picture, x, y, Layer.Ground);
        ground.Order = -2;
        return ground;
    }

    private Sprite AddSprite(PlaceObject placeObject)
    {
        Sprite sprite = AddSprite(placeObject.picture, placeObject.at.X, placeObject.at.Y + placeObject.DrawOrderOffset, placeObject.layer);
        sprite.Lift = (placeObject.lift - placeObject.DrawOrderOffset) / WorldDrawable.DrawingUnits;
        sprite.IsMirrored = placeObject.isMirrored;
        foreach ((Vector2 board, string text) in s_boardPositions.Zip(placeObject.words, (board, text) => (board, (string)text)))
        {
            SceneObject labelObject = sprite.Object.AddChild("text");
            labelObject.LocalPosition = new Vector3(board.X, 0, 0) / WorldDrawable.DrawingUnits;
            labelObject.Add(new WorldLabel(text, s_boardStyle) { Lift = sprite.Lift + board.Y / WorldDrawable.DrawingUnits });
        }
        return sprite;
    }

    private Sprite AddSprite(Picture picture, float x, float y, Layer layer = Layer.Standing)
    {
        SceneObject sceneObject = scene.Add(picture.Name);
        sceneObject.Position = new Vector3(x, y, 0) / WorldDrawable.DrawingUnits;
        return sceneObject.Add(new Sprite { Picture = picture, Layer = layer });
    }
}
