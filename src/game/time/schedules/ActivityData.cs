using environment;

namespace time;

/// <summary>
/// Something that several villagers do together, such as eating at a table of the food stall. Each villager takes a free seat.
/// </summary>
public sealed class ActivityData
{
    public required string name { get; init; }

    /// <summary>Where the activity takes place. Null for being at home, where villagers aren't visible.</summary>
    public SceneData? scene { get; init; }

    /// <summary>The seats. Positions are in drawing units.</summary>
    public PlaceSpot[] nodes { get; init; } = [];

    public static IEnumerable<(string Field, string Fault)> Validate(ActivityData activity)
    {
        if (activity.scene?.layout is not { } layout) yield break;

        HashSet<(int, int)> reached = layout.ReachableCells;
        for (int i = 0; i < activity.nodes.Length; i++)
        {
            if (!reached.Contains(WalkMap.CellAt(activity.nodes[i].at)))
            {
                yield return ($"nodes[{i}]", "nobody can walk there from the start of the place");
            }
        }
    }

    public override string ToString() => name;
}
