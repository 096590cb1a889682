using System.Numerics;
using core;
using environment;
using rules;

namespace cutscene;

/// <summary>
/// Where an actor enters or leaves: through a door, or past the left or right edge of the screen. By default it is the door to
/// the street, or outdoors the nearest edge.
/// </summary>
/// <param name="Door">Place behind the door, or null if the script names none.</param>
/// <param name="IsRight">Whether it is the right edge, or null if the script names none.</param>
public readonly record struct Exit(SceneData? Door, bool? IsRight)
{
    // Distance beyond the edge at which an actor is out of sight, in world units.
    private const float Margin = 1.5f;

    private static readonly SentenceReader<Exit> s_sentences = new("exit",
        ("the left", static _ => new Exit(null, IsRight: false)),
        ("the right", static _ => new Exit(null, IsRight: true)),
        ("PLACE", static args => new Exit(args.Get<SceneData>(0), null)));

    public static Exit Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    public string? Validate(CutscenePlace place) =>
        Door is not null && place.Data.DoorTo(Door) is null ? $"{place.Data} has no door to {Door}" : null;

    /// <summary>The last visible point of the way out, and the first point out of sight.</summary>
    /// <param name="from">Position of an actor who leaves, or destination of one who enters.</param>
    internal (Vector2 InsidePosition, Vector2 OutsidePosition) Find(Vector2 from)
    {
        if (FindDoor(GLOBAL.CurrentScene) is { } door)
        {
            return (door.Front / WorldDrawable.DrawingUnits, door.HiddenPosition / WorldDrawable.DrawingUnits);
        }

        Rect visibleArea = Stage.Current.World.View.Area;
        bool isRight = IsRight ?? from.X > visibleArea.Center.X;
        var outside = new Vector2(isRight ? visibleArea.Right + Margin : visibleArea.X - Margin, from.Y);
        return (outside, outside);
    }

    /// <summary>The door to go through, or null if it is an edge of the screen.</summary>
    private PlaceDoor? FindDoor(SceneData place)
    {
        if (Door is not null) return place.DoorTo(Door);

        bool isEdge = IsRight is not null || place.IsStreet;
        return isEdge ? null : place.doors.FirstOrDefault(static door => door.to.IsStreet);
    }
}
