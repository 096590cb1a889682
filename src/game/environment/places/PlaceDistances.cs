namespace environment;

/// <summary>Finds routes and distances between places.</summary>
internal static class PlaceDistances
{
    public static Dictionary<SceneData, int> StepsFrom(SceneData start)
    {
        var found = new Dictionary<SceneData, int>();
        var ahead = new PriorityQueue<SceneData, int>([(start, 0)]);
        while (ahead.TryDequeue(out SceneData? place, out int steps))
        {
            if (!found.TryAdd(place, steps)) continue; // a shorter way was found before
            foreach (PlaceDoor door in place.doors) ahead.Enqueue(door.to, steps + door.steps);
        }
        return found;
    }

    /// <summary>
    /// Fills the list with the places along the shortest route through open places, including both ends. Without such a route,
    /// the list stays empty.
    /// </summary>
    public static void FindWay(SceneData from, SceneData to, Predicate<SceneData> isOpen, List<SceneData> way)
    {
        // Searches from the destination back, so that each place knows the next one.
        var next = new Dictionary<SceneData, SceneData>();
        var ahead = new PriorityQueue<(SceneData Place, SceneData Next), int>([((to, to), 0)]);
        while (!next.ContainsKey(from) && ahead.TryDequeue(out (SceneData Place, SceneData Next) step, out int steps))
        {
            if ((step.Place != from && !isOpen(step.Place)) || !next.TryAdd(step.Place, step.Next)) continue;
            foreach (PlaceDoor door in step.Place.doors) ahead.Enqueue((door.to, step.Place), steps + door.steps);
        }
        if (!next.ContainsKey(from)) return;

        for (SceneData here = from; ; here = next[here])
        {
            way.Add(here);
            if (here == to) return;
        }
    }
}
