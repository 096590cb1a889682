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
}
