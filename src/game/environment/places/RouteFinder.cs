namespace environment;

/// <summary>Finds the shortest routes between places. Their length is the sum of <see cref="PlaceDoor.steps"/>.</summary>
internal static class RouteFinder
{
    /// <summary>Length of the shortest route to each place. Unlike <see cref="FindRoute"/>, it also leads through closed places.</summary>
    public static Dictionary<SceneData, int> GetDistances(SceneData start)
    {
        var distances = new Dictionary<SceneData, int>();
        var queue = new PriorityQueue<SceneData, int>([(start, 0)]);
        while (queue.TryDequeue(out SceneData? place, out int steps))
        {
            if (!distances.TryAdd(place, steps)) continue; // a shorter route was found before
            foreach (PlaceDoor door in place.doors) queue.Enqueue(door.to, steps + door.steps);
        }
        return distances;
    }

    /// <summary>
    /// Fills the list with the places along the shortest route through open places, including both ends. Without such a route,
    /// the list stays empty.
    /// </summary>
    public static void FindRoute(SceneData from, SceneData to, Predicate<SceneData> isOpen, List<SceneData> route)
    {
        // Searches from the destination back, so that each place knows the next one. A door has as many steps as the one back.
        var next = new Dictionary<SceneData, SceneData>();
        var queue = new PriorityQueue<(SceneData Place, SceneData Next), int>([((to, to), 0)]);
        while (!next.ContainsKey(from) && queue.TryDequeue(out (SceneData Place, SceneData Next) step, out int steps))
        {
            if ((step.Place != from && !isOpen(step.Place)) || !next.TryAdd(step.Place, step.Next)) continue;
            foreach (PlaceDoor door in step.Place.doors) queue.Enqueue((door.to, step.Place), steps + door.steps);
        }
        if (!next.ContainsKey(from)) return;

        for (SceneData current = from; ; current = next[current])
        {
            route.Add(current);
            if (current == to) return;
        }
    }
}
