using environment;

namespace time;

/// <summary>
/// Something for which people come together: a table at the food stall, a bench. Whoever comes takes a place that is free.
/// </summary>
public sealed class ActivityData
{
    public required string name { get; init; }

    /// <summary>Where it is. Without this it is going home, where nobody sees them.</summary>
    public SceneData? scene { get; init; }

    /// <summary>Its seats, in drawing units.</summary>
    public PlaceSpot[] nodes { get; init; } = [];

    public static IEnumerable<(string Field, string Fault)> FaultsOf(ActivityData activity)
    {
        if (activity.scene?.layout is not { } layout) yield break;

        HashSet<(int, int)> reached = layout.Reached;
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
