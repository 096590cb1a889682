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
/// What becomes of the places in a game: which she may enter, what stands there, the ways through each and between them.
/// It also makes a place that has just been loaded ready to be played. A place itself is a <see cref="SceneData"/>;
/// <see cref="PlaceBuilder"/> puts it up. Whether a door lets her through is decided by its <see cref="SceneGate"/>.
/// </summary>
public sealed class EnvironmentSystem : IGameSystem
{
    private readonly Dictionary<string, SceneData> _scenesByName = [];
    private readonly Dictionary<SceneData, PathGrid> _pathGrids = [];
    private readonly Dictionary<(SceneData From, SceneData To), List<SceneData>> _routes = [];
    private readonly Dictionary<SceneData, WorldGrid?> _worlds = [];
    private readonly HashSet<SceneData> _unlocked = [];

    // What a story has closed again, and why.
    private readonly Dictionary<SceneData, Wording?> _closed = [];

    // Of the place where she is
    private readonly Dictionary<SceneData, SceneGate> _gates = [];
    private PathGrid? _currentPathGrid;
    private bool _isActive;

    public string Alias => "Envi";
    public int Priority => -1;
    public LocalizeString Keeps => LeftOutTexts.Places;

    /// <summary>Lets her live with what stands in the place where she is. Null where nothing can.</summary>
    public WorldGridMapHandler? MapHandler { get; internal set; }

    /// <summary>Every place there is.</summary>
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
        GLOBAL.CameraRig.ShutDown();
        yield break;
    }

    public void NewGame()
    {
        Clear();
        _isActive = true;
        GameEvents.DayStarted += LetGardensGrow;
        GameEvents.TimeChanged += LetRainWater;
    }

    public void Clear()
    {
        _isActive = false;
        GameEvents.DayStarted -= LetGardensGrow;
        GameEvents.TimeChanged -= LetRainWater;
        _worlds.Clear();
        _unlocked.Clear();
        _closed.Clear();
        ClearCurrentPathGrid();
    }

    public object Save() => new SerializeData(
        [.. AllScenes.Select(place => new SceneSerialize(place.name, IsLocked(place), _closed.GetValueOrDefault(place)))],
        [.. HerWorlds.Select(static her => new WorldGridSerialize(her.Place.name, WorldGridJsonCodec.Write(her.World)))]);

    public void Load(SavedPart saved)
    {
        foreach ((string name, bool isLock, Wording? reason) in saved.ReadList<SceneSerialize>("scenes"))
        {
            if (!TryGetScene(name, out SceneData? place)) saved.LeaveOut($"there is no place {name}");
            else if (!isLock) Unlock(place);
            else if (reason is { } why) Lock(place, new Wording(why[Locale.Indonesia], why[Locale.English])); // it may lack one
        }
        foreach ((string name, string text) in saved.ReadList<WorldGridSerialize>("worldGrid"))
        {
            if (!TryGetScene(name, out SceneData? place) || place.worldGrid is null) saved.LeaveOut($"nothing can stand in {name} now");
            else if (WorldGridJsonCodec.Read(text, GetWorld(place)?.area, saved.LeaveOut) is { } world) Keep(place, world);
        }
    }

    /// <summary>The place that a save calls by this name.</summary>
    public bool TryGetScene(string name, [NotNullWhen(true)] out SceneData? place) => _scenesByName.TryGetValue(name, out place);

    /// <summary>Whether she cannot go there: her story has not opened it yet, or has closed it. Who is there can leave.</summary>
    public bool IsLocked(SceneData place) => _closed.ContainsKey(place) || (place.lockDefault && !_unlocked.Contains(place));

    /// <summary>Why not, in her own words.</summary>
    public string GetLockReason(SceneData place) =>
        $"{_closed.GetValueOrDefault(place) ?? place.defaultLockReason}" is { Length: > 0 } reason ? reason : AppTexts.ClosedForNow;

    public void Lock(SceneData place, Wording reason) => _closed[place] = reason;

    public void Unlock(SceneData place)
    {
        _unlocked.Add(place);
        _closed.Remove(place);
    }

    /// <summary>All that stands on its grid now, or null when it has none.</summary>
    public WorldGrid? GetWorld(SceneData place)
    {
        return _worlds.TryGetValue(place, out WorldGrid? world) ? world : Keep(place, place.ToWorldGrid());
    }

    /// <summary>The gate that leads there from where she is, if there is one.</summary>
    public SceneGate? GetGate(SceneData target) => _gates.GetValueOrDefault(target);

    /// <summary>Fills in the places that lie on the way, with both ends.</summary>
    public void FindRoute(SceneData? from, SceneData? to, List<SceneData> route)
    {
        route.Clear();
        if (from is null || to is null) return;

        if (!_isActive) route.Add(from);
        else route.AddRange(RouteBetween(from, to));
    }

    /// <summary>
    /// The same for her, who cannot pass what is locked, or closed at this hour. Before a closed door at its end she reads when to
    /// come back. Empty when there is no such way.
    /// </summary>
    public void FindOpenRoute(SceneData from, SceneData to, List<SceneData> route)
    {
        route.Clear();
        if (_isActive) Travel.FindWay(from, to, place => !IsLocked(place) && (place == to || SceneGate.SignOf(place) is null), route);
    }

    /// <summary>Finds a way through the place where she is. Where there is no map, nobody is called back.</summary>
    public void FindPath(Vector2 start, Vector2 target, PathFoundCallback? callback) => _currentPathGrid?.FindPath(start, target, callback);

    /// <summary>The same in any other place.</summary>
    public void FindPath(SceneData place, Vector2 start, Vector2 target, PathFoundCallback? callback) =>
        GetPathGrid(place)?.FindPath(start, target, callback);

    /// <summary>The ways through a place. In a house that she furnishes they lead around what stands there in this game.</summary>
    public PathGrid? GetPathGrid(SceneData place)
    {
        if (place.CanBeFurnished) GetWorld(place);
        return _pathGrids.GetValueOrDefault(place);
    }

    /// <summary>Where one stands in a place in front of the gate to another.</summary>
    public static Vector2 GetGatePosition(SceneData from, SceneData to) => from.gatesDic.GetValueOrDefault(to);

    /// <summary>The place is about to go, and with it the ways through it and out of it.</summary>
    public void ClearCurrentPathGrid()
    {
        _currentPathGrid = null;
        _gates.Clear();
    }

    /// <summary>The current place has just been put up: lets her in by the gate to where she comes from.</summary>
    public void OnSceneLoaded()
    {
        SceneData place = GLOBAL.CurrentScene;
        _currentPathGrid = GetPathGrid(place);
        foreach (SceneObject thing in Stage.Current.ActiveScene.Roots)
        {
            if (thing.Get<SceneGate>() is { } way) _gates.Add(way.TargetScene, way);
        }
        GLOBAL.Player.Position = place.gatesDic.TryGetValue(GLOBAL.PreviousScene, out Vector2 gate) ? gate : place.defaultSpawnPosition;
        GLOBAL.CameraRig.Activated(GLOBAL.Player.SceneObject);
    }

    /// <summary>Where she can put or grow things.</summary>
    private IEnumerable<(SceneData Place, WorldGrid World)> HerWorlds =>
        from place in AllScenes
        where place.worldGrid is not null
        let world = GetWorld(place)
        where world is not null
        select (place, world);

    private void LetRainWater()
    {
        if (SystemLocator.RainState.Strength > 0) GardenNight.Rain(HerWorlds.Select(static her => her.World));
    }

    private void LetGardensGrow() => GardenNight.Pass(HerWorlds.Select(static her => her.World));

    private WorldGrid? Keep(SceneData place, WorldGrid? world)
    {
        world?.Doorways = place.Doorways;
        if (world is not null && place.CanBeFurnished) _pathGrids[place].ResetFromWorldGrid(world);
        return _worlds[place] = world;
    }

    private List<SceneData> RouteBetween(SceneData from, SceneData to)
    {
        if (!_routes.TryGetValue((from, to), out List<SceneData>? route)) _routes[(from, to)] = route = Walk(from, to);
        return route;
    }

    /// <summary>From each place on to the neighbour that is nearest to the goal; of equals, to the last.</summary>
    private static List<SceneData> Walk(SceneData from, SceneData to)
    {
        List<SceneData> route = [from];
        for (SceneData? here = from; here != to;)
        {
            here = here.gatesDic.Keys.Where(place => place.costDic.ContainsKey(to)).Reverse().MinBy(place => place.costDic[to]);
            if (here is null || route.Contains(here)) break; // no way leads there
            route.Add(here);
        }
        return route;
    }

    private sealed record SerializeData(SceneSerialize[]? scenes, WorldGridSerialize[]? worldGrid);

    /// <summary>There is a reason only where a story has closed it. Any other lock is that of the place itself.</summary>
    private sealed record SceneSerialize([property: JsonRequired] string name, bool isLock, Wording? lockReason);

    /// <summary>The data is a text of its own: see <see cref="WorldGridJsonCodec"/>.</summary>
    private sealed record WorldGridSerialize([property: JsonRequired] string name, [property: JsonRequired] string data);
}
