using System.Numerics;
using BenchmarkDotNet.Attributes;
using core;
using environment;
using flows;
using item;
using userInterface;

namespace bench;

/// <summary>
/// Measures furnishing a house with thirty items. Moving one over the grid takes at most 0.3 ms, and allocates nothing while
/// it stays in its cell. A new floor tile must not redraw the whole house.
/// </summary>
[MemoryDiagnoser]
public class HomeBench : GameBench
{
    private const int Sofa = 152, Jati = 160, Tegel = 161;

    private static readonly Vector2 s_here = new Vector2(10.5f, 5.5f) * 0.64f, s_there = new Vector2(11.5f, 5.5f) * 0.64f;

    private WorldGridMapHandler _house = null!;
    private HeldFurniture _held = null!;
    private bool _isThere;

    [GlobalSetup]
    public void Begin()
    {
        Stage.Persistent.Add("Quick start").Add(new QuickStart("Rumah Player", time: null));
        Boot();
        while (Stage.Scenes.All(static scene => scene.Name != "so_Scene - Rumah Player") || GLOBAL.App.IsInFlow) StepOnce();
        _house = SystemLocator.EnvironmentSystem.MapHandler!;
        FurnishedHouse.MoveIn(_house);
        _held = new HeldFurniture(_house.Views, (HouseItem)_house.World.Objects.First(static thing => thing.DataId == Sofa));
    }

    [Benchmark]
    public void MoveToTheNextCell()
    {
        _isThere = !_isThere;
        _held.MoveTo(_isThere ? s_there : s_here);
    }

    [Benchmark]
    public void MoveWithinTheCell()
    {
        _isThere = !_isThere;
        _held.MoveTo(s_here + new Vector2(_isThere ? 0.1f : 0, 0));
    }

    [Benchmark]
    public void OpenAndClose()
    {
        RoomEditorUI.Open();
        StepOnce();
        UISystem.Panels.Pop();
        StepOnce();
    }

    [Benchmark]
    public void LayABoard()
    {
        _isThere = !_isThere;
        var cell = new GridPoint(12, 3);
        GridObjectItem? old = _house.World[GridLayer.Floor, cell];
        _house.World.Place((HouseItem)ItemDatabase.CreateItem(_isThere ? Tegel : Jati, ItemQuality.Biasa)!, cell);
        _house.SoftLoad();
        ItemDatabase.ReleaseItem(old);
    }
}
