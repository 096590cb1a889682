using System.Numerics;

namespace environment;

/// <summary>Validates places: finds doors without a way back, positions that can't be reached, and maps of the wrong size.</summary>
public static class PlaceValidator
{
    // Largest distance to an object that talks, across a counter or a table. In drawing units.
    private const float Earshot = 5 * WalkMap.Cell;

    private const string Unreached = "nobody can walk there from the start";

    /// <summary>Returns the invalid fields of a place and what is wrong with them.</summary>
    public static IEnumerable<(string Field, string Fault)> Validate(SceneData place)
    {
        IEnumerable<(string, string)> faults = Doors(place);
        if (place.layout is not { } layout) return faults;

        faults = [.. faults, .. Maps(layout)];
        if (faults.Any()) return faults; // the other checks need valid maps

        return [.. Things(layout), .. Ways(place, layout), .. Ends(layout)];
    }

    private static IEnumerable<(string, string)> Doors(SceneData place)
    {
        for (int i = 0; i < place.doors.Length; i++)
        {
            SceneData neighbour = place.doors[i].to;
            if (!neighbour.doors.Any(door => door.to == place)) yield return ($"doors[{i}]", $"\"{neighbour}\" has no door back");
        }
    }

    private static IEnumerable<(string, string)> Maps(PlaceLayout layout)
    {
        if (layout.room is { plan: [] })
        {
            yield return ("layout.room.plan", "has no cells");
            yield break;
        }
        string[] plan = layout.room?.plan ?? [];
        int columns = layout.room is null ? (int)(layout.ground?.Bounds.Width ?? 0) / WalkMap.Cell : plan[0].Length;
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
            foreach (char letter in plan[row].Distinct().Where(letter => letter != '#' && !layout.room.floors.ContainsKey($"{letter}")))
            {
                yield return ($"layout.room.plan[{row}]", $"there is no floor \"{letter}\"");
            }
        }
    }

    private static IEnumerable<(string, string)> Things(PlaceLayout layout)
    {
        for (int i = 0; i < layout.things.Length; i++)
        {
            PlaceObject thing = layout.things[i];
            if (thing.from.HasValue != thing.until.HasValue) yield return ($"layout.things[{i}]", "needs both \"from\" and \"until\"");
            if (thing.IsVisitor && thing.blocks != default) yield return ($"layout.things[{i}].blocks", "only for permanent objects");
            if (thing.blocks.X < 0 || thing.blocks.Y < 0 || thing.blocks.X > layout.Map.Width || thing.blocks.Y > layout.Map.Height)
            {
                yield return ($"layout.things[{i}].blocks", $"must fit into the place, {layout.Map.Width} x {layout.Map.Height} cells");
                continue;
            }
            (int left, int low) = thing.Corner;
            var cells =
                from x in Enumerable.Range(0, (int)thing.blocks.X)
                from y in Enumerable.Range(0, (int)thing.blocks.Y)
                select (x: left + x, y: low + y);
            if (cells.Any(cell => layout.Map.IsFree(cell.x, cell.y)))
            {
                yield return ($"layout.things[{i}]", $"{thing.picture.Name} blocks cells that are free in \"walk\"");
            }
        }
    }

    private static IEnumerable<(string, string)> Ways(SceneData place, PlaceLayout layout)
    {
        HashSet<(int X, int Y)> reached = layout.Reached;
        if (reached.Count == 0) yield return ("layout.start", "lies on blocked cells");
        foreach (DoorSide side in (DoorSide[])[DoorSide.Left, DoorSide.Right])
        {
            int edge = side == DoorSide.Left ? 0 : layout.Map.Width - 1;
            if (Array.Exists(place.doors, door => door.leads == side) || !reached.Any(cell => cell.X == edge)) continue;

            yield return ("layout.walk", $"walkable cells reach the edge of the place where no door leads {side}");
        }
        foreach ((int i, PlaceDoor door) in place.doors.Index())
        {
            (int X, int Y)[] cells = [WalkMap.CellAt(door.Threshold), WalkMap.CellAt(door.Front)];
            if (!cells.All(cell => layout.Map.IsFree(cell.X, cell.Y))) yield return ($"doors[{i}]", "the cells in front of it are blocked");
            else if (reached.Count > 0 && !reached.IsSupersetOf(cells)) yield return ($"doors[{i}]", Unreached);
        }
    }

    /// <summary>Checks that all positions can be reached from the start.</summary>
    private static IEnumerable<(string, string)> Ends(PlaceLayout layout)
    {
        if (layout.Reached.Count == 0) yield break; // reported for layout.start already

        (string Field, Vector2 At)[] places =
        [
            .. layout.spots.Select(static spot => ($"spots.{spot.Key}", spot.Value.at)),
            .. layout.marks.Where(static mark => !mark.Value.isOutOfReach).Select(static mark => ($"marks.{mark.Key}", mark.Value.at)),
            .. layout.mobs.Select(static (mob, i) => ($"mobs[{i}]", mob.at)),
        ];
        foreach ((string field, Vector2 at) in places)
        {
            if (!layout.IsWithinReach(at)) yield return ($"layout.{field}", Unreached);
        }
        if (layout.fishing is { } water && !layout.IsWithinReach(water.at)) yield return ("layout.fishing.at", Unreached);
        foreach ((int i, PlaceObject thing) in layout.things.Index())
        {
            if (thing.IsOfUse && !layout.IsWithinReach(thing.front)) yield return ($"layout.things[{i}].front", Unreached);
            if (thing.work is { } work && !layout.IsWithinReach(work.front)) yield return ($"layout.things[{i}].work.front", Unreached);
            if (thing.HasAnswer && !layout.Reached.Any(cell => Vector2.Distance(WalkMap.MiddleOf(cell), thing.at) < Earshot))
            {
                yield return ($"layout.things[{i}]", "has texts or a sound, but no walkable cell is near enough");
            }
        }
    }
}
