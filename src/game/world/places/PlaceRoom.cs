namespace environment;

/// <summary>The floors and walls of a room. It is 25 rows high: the top of the back wall, 8 of its front, 16 of the plan.</summary>
public sealed class PlaceRoom
{
    public required WallPieces wall { get; init; }

    /// <summary>A floor for each letter of the plan.</summary>
    public required Dictionary<string, Picture> floors { get; init; } = [];

    /// <summary>The floor, cell by cell; # is a wall. The last row is the front wall, and a gap in it the front door.</summary>
    public required string[] plan { get; init; } = [];
}
