using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Text.Json.Serialization;
using actor;
using core;
using localization;
using time;

namespace environment;

/// <summary>
/// Keeps the state of all places in the current game: which are unlocked, what stands on their grids, and the routes through and
/// between them. Also prepares a place that has just been loaded. The content of a place is its <see cref="SceneData"/>, and
/// <see cref="PlaceBuilder"/> builds the scene from it.
/// </summary>
public sealed class EnvironmentSystem : IGameSystem
{
    private readonly Dictionary<string, SceneData> _scenesByName = [];
    private readonly Dictionary<SceneData, PathGrid> _pathGrids = [];

    // Routes that ignore locks and opening hours. They never change, so each is computed once.
    private readonly Dictionary<(SceneData From, SceneData To), List<SceneData>> _routes = [];
    private readonly Dictionary<SceneData, WorldGrid?> _grids = [];
    private readonly HashSet<SceneData> _unlocked = [];

    // Places that a cutscene has locked, with the reason shown to the player.
    private readonly Dictionary<SceneData, BilingualText?> _lockedByCutscene = [];

    // Gates of the current place, by the place they lead to.
    private readonly Dictionary<SceneData, SceneGate> _gates = [];
    private PathGrid? _currentPathGrid;
    private bool _isActive;

    public string Alias => "Envi";
    public int Priority => -1; // before the villagers, who walk in the places
    public LocalizeString SavedPartName => LeftOutTexts.Places;

    /// <summary>
    /// Lets the player character move among the items on the grid of the current place. Null if the place has no grid.
    /// </summary>
    public WorldGridMapHandler? MapHandler { get; internal set; }

    public IReadOnlyList<SceneData> AllScenes { get; private set; } = [];

    public IEnumerator Initialize()
    {
        AllScenes = Stage.Current.Content.All<SceneData>();
        foreach (SceneData place in AllScenes)
        {
            _scenesByName.Add(place.name, place);
            if (place.gridData is { } text) _pathGrids.Add(place, PathGridSerializer.Read(text));
        }
        GLOBAL.CameraRig = GLOBAL.PersistentScene.Add("Camera").Add(new VirtualCamera());
        GLOBAL.CameraRig.ShutDown(); // until a place is loaded
        yield break;
    }

    public void NewGame()
    {
        Clear();
        _isActive = true;
        GameEvents.DayStarted += GrowGardens;
        GameEvents.TimeChanged += WaterGardens;
    }

    public void Clear()
    {
        _isActive = false;
        GameEvents.DayStarted -= GrowGardens;
        GameEvents.TimeChanged -= WaterGardens;
        _grids.Clear();
        _unlocked.Clear();
        _lockedByCutscene.Clear();
        ClearCurrentPathGrid();
    }

    public object Save() => new SerializeData(
        [.. AllScenes.Select(place => new SceneSerialize(place.name, IsLocked(place), _lockedByCutscene.GetValueOrDefault(place)))],
        [.. EditableGrids.Select(static editable => new WorldGridSerialize(editable.Place.name, WorldGridJsonCodec.Write(editable.Grid)))]);

    public void Load(SavedPart saved)
    {
        foreach ((string name, bool isLock, BilingualText? reason) in saved.ReadList<SceneSerialize>("scenes"))
        {
            if (!TryGetScene(name, out SceneData? place)) saved.Skip($"there is no place {name}");
            else if (!isLock) Unlock(place);
            // A language may be missing in the save: reading it by the indexer gives an empty text instead.
            else if (reason is { } lockReason) Lock(place, new BilingualText(lockReason[Locale.Indonesia], lockReason[Locale.English]));
        }
        foreach ((string name, string text) in saved.ReadList<WorldGridSerialize>("worldGrid"))
        {
            if (!TryGetScene(name, out SceneData? place) || place.worldGrid is null) saved.Skip($"{name} has no grid now");
            else if (WorldGridJsonCodec.Read(text, GetGrid(place)?.area, saved.Skip) is { } grid) SetGrid(place, grid);
        }
    }

    /// <summary>Finds a place by the name that saves use.</summary>
    public bool TryGetScene(string name, [NotNullWhen(true)] out SceneData? place) => _scenesByName.TryGetValue(name, out place);

    /// <summary>
    /// Whether the player can't enter the place: it is not unlocked yet, or a cutscene has locked it. It can still be left.
    /// </summary>
    public bool IsLocked(SceneData place) => _lockedByCutscene.ContainsKey(place) || (place.lockDefault && !_unlocked.Contains(place));

    /// <summary>The reason shown to the player at a locked place.</summary>
    public string GetLockReason(SceneData place)
    {
        string reason = $"{_lockedByCutscene.GetValueOrDefault(place) ?? place.defaultLockReason}";
        return reason.Length > 0 ? reason : AppTexts.ClosedForNow;
    }

    public void Lock(SceneData place, BilingualText reason) => _lockedByCutscene[place] = reason;

    public void Unlock(SceneData place)
    {
        _unlocked.Add(place);
        _lockedByCutscene.Remove(place);
    }

    /// <summary>The current grid of a place with all that stands on it, or null if the place has none.</summary>
    public WorldGrid? GetGrid(SceneData place) =>
        _grids.TryGetValue(place, out WorldGrid? grid) ? grid : SetGrid(place, place.ToWorldGrid());

    /// <summary>The gate from the current place to this one, or null.</summary>
    public SceneGate? GetGate(SceneData target) => _gates.GetValueOrDefault(target);

    /// <summary>
    /// Fills the list with the places along the route, including both ends. Ignores locks and opening hours. Without a route, the
    /// list ends before the destination.
    /// </summary>
    public void FindRoute(SceneData? from, SceneData? to, List<SceneData> route)
    {
        route.Clear();
        if (from is null || to is null) return;

        if (_isActive) route.AddRange(GetRoute(from, to));
        else route.Add(from); // no game is running
    }

    /// <summary>
    /// Like <see cref="FindRoute"/>, but avoids places that are locked or closed now. The destination itself may be closed: at
    /// its door the player reads the opening hours. The list is empty if there is no such route.
    /// </summary>
    public void FindOpenRoute(SceneData from, SceneData to, List<SceneData> route)
    {
        route.Clear();
        if (_isActive) RouteFinder.FindRoute(from, to, IsOpen, route);

        bool IsOpen(SceneData place) => !IsLocked(place) && (place == to || SceneGate.GetClosedText(place) is null);
    }

    /// <summary>Finds a path through the current place. Without a path grid, the callback is never called.</summary>
    public void FindPath(Vector2 start, Vector2 target, PathFoundCallback? callback) => _currentPathGrid?.FindPath(start, target, callback);

    /// <summary>Finds a path through any place, loaded or not.</summary>
    public void FindPath(SceneData place, Vector2 start, Vector2 target, PathFoundCallback? callback) =>
        GetPathGrid(place)?.FindPath(start, target, callback);

    /// <summary>
    /// The path grid of a place, or null. In a house that can be furnished, it takes the current furniture into account.
    /// </summary>
    public PathGrid? GetPathGrid(SceneData place)
    {
        if (place.CanBeFurnished) GetGrid(place); // loads the furniture on first use, which updates the path grid
        return _pathGrids.GetValueOrDefault(place);
    }

    /// <summary>Position in front of the gate from one place to another, in world units. (0, 0) if there is no such gate.</summary>
    public static Vector2 GetGatePosition(SceneData from, SceneData to) => from.gatesDic.GetValueOrDefault(to);

    /// <summary>Call before the current place is unloaded: drops its path grid and its gates.</summary>
    public void ClearCurrentPathGrid()
    {
        _currentPathGrid = null;
        _gates.Clear();
    }

    /// <summary>
    /// Call when the current place has been built: registers its gates, puts the player character in front of the gate to the
    /// previous place, or at the start position if there is none, and lets the camera follow her.
    /// </summary>
    public void OnSceneLoaded()
    {
        SceneData place = GLOBAL.CurrentScene;
        _currentPathGrid = GetPathGrid(place);
        foreach (SceneObject sceneObject in Stage.Current.ActiveScene.Roots)
        {
            if (sceneObject.Get<SceneGate>() is { } sceneGate) _gates.Add(sceneGate.TargetScene, sceneGate);
        }
        GLOBAL.Player.Position = place.gatesDic.TryGetValue(GLOBAL.PreviousScene, out Vector2 gate) ? gate : place.defaultSpawnPosition;
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
    }

    /// <summary>Places whose grid the player can change: the player's house and the gardens.</summary>
    private IEnumerable<(SceneData Place, WorldGrid Grid)> EditableGrids =>
        from place in AllScenes
        where place.worldGrid is not null
        let grid = GetGrid(place)
        where grid is not null
        select (place, grid);

    private void WaterGardens()
    {
        if (SystemLocator.RainState.Strength > 0) GardenUpdates.WaterAll(EditableGrids.Select(static editable => editable.Grid));
    }

    private void GrowGardens() => GardenUpdates.StartNewDay(EditableGrids.Select(static editable => editable.Grid));

    private WorldGrid? SetGrid(SceneData place, WorldGrid? grid)
    {
        grid?.Doorways = place.Doorways;
        if (grid is not null && place.CanBeFurnished) _pathGrids[place].ResetFromWorldGrid(grid);
        _grids[place] = grid;
        return grid;
    }

    private List<SceneData> GetRoute(SceneData from, SceneData to)
    {
        if (!_routes.TryGetValue((from, to), out List<SceneData>? route))
        {
            route = ComputeRoute(from, to);
            _routes.Add((from, to), route);
        }
        return route;
    }

    /// <summary>
    /// Goes from place to place, always to the neighbour nearest to the destination. Among equally near ones, the last in the order
    /// of the doors is taken. <see cref="RouteFinder"/> searches for open routes, which change with the hour and can't be kept.
    /// </summary>
    private static List<SceneData> ComputeRoute(SceneData from, SceneData to)
    {
        List<SceneData> route = [from];
        SceneData current = from;
        while (current != to)
        {
            SceneData? next = current.gatesDic.Keys
                .Where(neighbor => neighbor.costDic.ContainsKey(to))
                .Reverse()
                .MinBy(neighbor => neighbor.costDic[to]);
            if (next is null || route.Contains(next)) break; // there is no route

            route.Add(next);
            current = next;
        }
        return route;
    }

    private sealed record SerializeData(SceneSerialize[]? scenes, WorldGridSerialize[]? worldGrid);

    /// <summary>The reason is only saved for a place that a cutscene has locked. Other locks have theirs in the content.</summary>
    private sealed record SceneSerialize([property: JsonRequired] string name, bool isLock, BilingualText? lockReason);

    /// <summary>The grid is saved as JSON within a string: see <see cref="WorldGridJsonCodec"/>.</summary>
    private sealed record WorldGridSerialize([property: JsonRequired] string name, [property: JsonRequired] string data);
}
