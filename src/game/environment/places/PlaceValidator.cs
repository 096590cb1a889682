/*
 * Checks the content of one place and reports each problem as a field path with a description,
 * instead of throwing. Validate is the entry point and runs in two stages. Doors and map sizes
 * come first, and only if they are faultless do the checks of objects, paths and positions follow,
 * because those look up cells in the maps. The checks are iterators without shared state; what
 * they have in common is the layout, above all its walk map and the cells that can be reached from
 * the start.
 */
using System.Numerics;

namespace environment;

/// <summary>
/// Validates places: finds doors without one back, positions that can't be reached, maps of the wrong size, and objects with
/// contradictory fields.
/// </summary>
public static class PlaceValidator
{
    // Largest distance to an object that talks, across a counter or a table. In drawing units.
    private const float MaxTalkDistance = 5 * WalkMap.CellSize;

    private const string UnreachableFault = "nobody can walk there from the start";

    /// <summary>Returns the invalid fields of a place and what is wrong with them.</summary>
    public static IEnumerable<(string Field, string Fault)> Validate(SceneData place)
    {
        // Nothing is checked yet at this point, as the iterator runs only when it is enumerated.
        // Without a layout, the caller's enumeration runs it.
        IEnumerable<(string, string)> faults = CheckDoors(place);
        if (place.layout is not { } layout) return faults;

        // Collecting the faults into a list runs both checks once, so that neither Any nor the
        // caller repeats them.
        faults = [.. faults, .. CheckMaps(layout)];
        // A door fault ends the validation here too, so further faults may appear once it is
        // corrected.
        if (faults.Any()) return faults; // the other checks need valid maps

        return [.. CheckObjects(layout), .. CheckPaths(place, layout), .. CheckPositions(layout)];
    }

    private static IEnumerable<(string, string)> CheckDoors(SceneData place)
    {
        for (int i = 0; i < place.doors.Length; i++)
        {
            // Places are compared by id, so the neighbour's door may lead to another instance of
            // the same place.
            SceneData neighbor = place.doors[i].to;
            if (!neighbor.doors.Any(door => door.to == place)) yield return ($"doors[{i}]", $"\"{neighbor}\" has no door back");
        }
    }

    private static IEnumerable<(string, string)> CheckMaps(PlaceLayout layout)
    {
        // An empty plan has to end the check here, since the width is read from its first row
        // below.
        if (layout.room is { plan: [] })
        {
            yield return ("layout.room.plan", "has no cells");
            yield break;
        }
        string[] plan = layout.room?.plan ?? [];
        // The first row of the plan sets the width of a room. Outdoors it is the width of the
        // ground in whole cells: 10.5 cells count as 10. With neither room nor ground it is 0, so
        // that any walk row with cells is a fault.
        int columns = layout.room is null ? (int)(layout.ground?.Bounds.Width ?? 0) / WalkMap.CellSize : plan[0].Length;
        for (int row = 0; row < layout.walk.Length; row++)
        {
            if (layout.walk[row].Length != columns)
            {
                yield return ($"layout.walk[{row}]", $"has {layout.walk[row].Length} cells, but the place is {columns} wide");
            }
        }
        if (layout.room is null) yield break;

        if (layout.walk.Length != plan.Length)
        {
            yield return ("layout.walk", $"has {layout.walk.Length} rows, but the plan of the room {plan.Length}");
        }
        for (int row = 0; row < plan.Length; row++)
        {
            if (plan[row].Length != columns)
            {
                yield return ($"layout.room.plan[{row}]", $"has {plan[row].Length} cells, the first row {columns}");
            }
            // Distinct reports an unknown letter once per row, however many cells use it.
            foreach (char floorKey in plan[row].Distinct())
            {
                if (floorKey == '#' || layout.room.floors.ContainsKey($"{floorKey}")) continue;
                yield return ($"layout.room.plan[{row}]", $"there is no floor \"{floorKey}\"");
            }
        }
    }

    private static IEnumerable<(string, string)> CheckObjects(PlaceLayout layout)
    {
        for (int i = 0; i < layout.things.Length; i++)
        {
            PlaceObject placeObject = layout.things[i];
            Vector2 blocks = placeObject.blocks;
            if (placeObject.from.HasValue != placeObject.until.HasValue)
            {
                yield return ($"layout.things[{i}]", "needs both \"from\" and \"until\"");
            }
            // Blocked cells must also be blocked in the walk map, and the comparison below takes
            // no account of when the object is shown.
            if (placeObject.IsConditional && blocks != default)
            {
                yield return ($"layout.things[{i}].blocks", "only for permanent objects");
            }
            // Must come before the cells are listed: Enumerable.Range throws if the count is
            // negative. An object exactly as large as the map passes.
            if (blocks.X < 0 || blocks.Y < 0 || blocks.X > layout.Map.Width || blocks.Y > layout.Map.Height)
            {
                yield return ($"layout.things[{i}].blocks", $"must fit into the place, {layout.Map.Width} x {layout.Map.Height} cells");
                continue;
            }
            (int left, int bottom) = placeObject.Corner;
            // With a corner at (4, 3) and blocks of 2 x 1, these are (4, 3) and (5, 3). Fractions
            // are cut off, and an object that blocks nothing yields no cells and passes.
            var cells =
                from x in Enumerable.Range(0, (int)blocks.X)
                from y in Enumerable.Range(0, (int)blocks.Y)
                select (x: left + x, y: bottom + y);
            if (cells.Any(cell => layout.Map.IsFree(cell.x, cell.y)))
            {
                yield return ($"layout.things[{i}]", $"{placeObject.picture.Name} blocks cells that are free in \"walk\"");
            }
        }
    }

    private static IEnumerable<(string, string)> CheckPaths(SceneData place, PlaceLayout layout)
    {
        HashSet<(int X, int Y)> reachableCells = layout.ReachableCells;
        // If no cell can be reached, this is the only fault about reachability: the checks of
        // edges, doors and positions then stay silent instead of repeating it.
        if (reachableCells.Count == 0) yield return ("layout.start", "lies on blocked cells");
        foreach (DoorSide side in (DoorSide[])[DoorSide.Left, DoorSide.Right])
        {
            // In a map 20 cells wide, the edges are columns 0 and 19. One door to a side is enough
            // for its whole edge.
            int edge = side == DoorSide.Left ? 0 : layout.Map.Width - 1;
            if (Array.Exists(place.doors, door => door.leads == side) || !reachableCells.Any(cell => cell.X == edge)) continue;

            yield return ("layout.walk", $"walkable cells reach the edge of the place where no door leads {side}");
        }
        foreach ((int i, PlaceDoor door) in place.doors.Index())
        {
            (int X, int Y)[] cells = [WalkMap.CellAt(door.TriggerPoint), WalkMap.CellAt(door.Front)];
            // Both the trigger point and the position in front of the door must be free.
            // Reachability is tested only after that, so a door gets at most one of these two
            // faults.
            if (!cells.All(cell => layout.Map.IsFree(cell.X, cell.Y))) yield return ($"doors[{i}]", "the cells in front of it are blocked");
            else if (reachableCells.Count > 0 && !reachableCells.IsSupersetOf(cells)) yield return ($"doors[{i}]", UnreachableFault);
        }
    }

    /// <summary>Checks that all positions can be reached from the start.</summary>
    private static IEnumerable<(string, string)> CheckPositions(PlaceLayout layout)
    {
        if (layout.ReachableCells.Count == 0) yield break; // reported for layout.start already

        (string Field, Vector2 At)[] positions =
        [
            .. layout.spots.Select(static spot => ($"spots.{spot.Key}", spot.Value.at)),
            .. layout.marks.Where(static mark => !mark.Value.isOutOfReach).Select(static mark => ($"marks.{mark.Key}", mark.Value.at)),
            .. layout.mobs.Select(static (mob, i) => ($"mobs[{i}]", mob.at)),
        ];
        foreach ((string field, Vector2 at) in positions)
        {
            if (!layout.IsReachable(at)) yield return ($"layout.{field}", UnreachableFault);
        }
        if (layout.fishing is { } fishingSpot && !layout.IsReachable(fishingSpot.at)) yield return ("layout.fishing.at", UnreachableFault);
        foreach ((int i, PlaceObject placeObject) in layout.things.Index())
        {
            if (placeObject.IsUsable && !layout.IsReachable(placeObject.front))
            {
                yield return ($"layout.things[{i}].front", UnreachableFault);
            }
            if (placeObject.work is { } work && !layout.IsReachable(work.front))
            {
                yield return ($"layout.things[{i}].work.front", UnreachableFault);
            }
            // The object itself may stand on blocked cells, so its distance counts here and not
            // whether its position can be reached.
            if (placeObject.IsTalkable && !IsNearWalkableCell(placeObject.at))
            {
                yield return ($"layout.things[{i}]", "has texts or a sound, but no walkable cell is near enough");
            }
        }

        // Measures in a straight line from the centres of reachable cells, so a free cell that is
        // cut off from the start doesn't count. A distance of exactly five cells is already too
        // far.
        bool IsNearWalkableCell(Vector2 at) =>
            layout.ReachableCells.Any(cell => Vector2.Distance(WalkMap.CenterOf(cell), at) < MaxTalkDistance);
    }
}
