namespace environment;

/// <summary>Finds how far the places of the village are from each other, door by door.</summary>
internal static class Travel
{
    public static Dictionary<SceneData, int> StepsFrom(SceneData start)
    {
        var found = new Dictionary<SceneData, int>();
        var ahead = new PriorityQueue<SceneData, int>([(start, 0)]);
        while (ahead.TryDequeue(out SceneData? place, out int steps))
        {
            if (!found.TryAdd(place, steps)) continue; // there was a shorter way
            foreach (PlaceDoor door in place.doors) ahead.Enqueue(door.to, steps + door.steps);
        }
        return found;
    }

    /// <summary>Fills in the places of the shortest way through open ones, with both ends. Without such a way there are none.</summary>
    public static void FindWay(SceneData from, SceneData to, Predicate<SceneData> isOpen, List<SceneData> way)
    {
        // From the goal back: so each place knows the next.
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
