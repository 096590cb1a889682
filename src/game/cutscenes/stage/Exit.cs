using System.Numerics;
using core;
using environment;
using rules;

namespace cutscene;

/// <summary>
/// Where somebody comes on stage or leaves it: through a door, or over the left or right edge of what is seen. Without
/// either he takes the way that is nearest.
/// </summary>
public readonly record struct Exit(SceneData? Door, bool? IsRight)
{
    // World units beyond the edge: also his elbow is out of sight.
    private const float Margin = 1.5f;

    private static readonly Sentences<Exit> s_sentences = new("way on stage",
        ("the left", static _ => new Exit(null, IsRight: false)),
        ("the right", static _ => new Exit(null, IsRight: true)),
        ("PLACE", static said => new Exit(said.Place(0), null)));

    public static Exit Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    public string? FaultIn(Setting set) =>
        Door is not null && set.Place.DoorTo(Door) is null ? $"{set.Place} has no door to {Door}" : null;

    /// <summary>The last point where he is seen, and the first where he is not.</summary>
    /// <param name="from">From where he leaves, or to where he comes.</param>
    internal (Vector2 Inside, Vector2 Outside) Find(Vector2 from)
    {
        SceneData place = GLOBAL.CurrentScene;
        PlaceDoor? door = Door is null ? IsRight is null ? WayOut(place) : null : place.DoorTo(Door);
        if (door is not null) return (door.Front / Thing.DrawingUnits, door.Beyond / Thing.DrawingUnits);

        Rect seen = Stage.Current.World.View.Area;
        bool isRight = IsRight ?? from.X > seen.Middle.X;
        var outside = new Vector2(isRight ? seen.Right + Margin : seen.X - Margin, from.Y);
        return (outside, outside);
    }

    /// <summary>Who leaves a house goes out into the street.</summary>
    private static PlaceDoor? WayOut(SceneData place) =>
        place.IsOutdoors ? null : place.doors.FirstOrDefault(static door => door.to.IsOutdoors);
}
