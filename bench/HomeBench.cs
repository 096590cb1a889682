using System.Numerics;
using BenchmarkDotNet.Attributes;
using core;
using environment;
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
    // Ids of furniture and floor tiles.
    private const int Sofa = 152, TeakFloor = 160, TileFloor = 161;

    // World units.
    private const float CellSize = 0.64f;

    // Centers of two neighboring cells.
    private static readonly Vector2 s_firstPosition = new Vector2(10.5f, 5.5f) * CellSize;
    private static readonly Vector2 s_secondPosition = new Vector2(11.5f, 5.5f) * CellSize;

    private WorldGridMapHandler _house = null!;
    private HeldFurniture _held = null!;
    private bool _toggle; // alternates between two states

    [GlobalSetup]
    public void Begin()
    {
        BootInto("Rumah Player");
        _house = SystemLocator.EnvironmentSystem.MapHandler!;
        FurnishedHouse.Furnish(_house);
        _held = new HeldFurniture(_house.Views, (HouseItem)_house.World.Objects.First(static gridObject => gridObject.DataId == Sofa));
    }

    [Benchmark]
    public void MoveToTheNextCell()
    {
        _toggle = !_toggle;
        _held.MoveTo(_toggle ? s_secondPosition : s_firstPosition);
    }

    [Benchmark]
    public void MoveWithinTheCell()
    {
        _toggle = !_toggle;
        _held.MoveTo(s_firstPosition + new Vector2(_toggle ? 0.1f : 0, 0));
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
    public void PlaceFloorTile()
    {
        _toggle = !_toggle;
        var cell = new GridPoint(12, 3);
        GridObjectItem? replaced = _house.World[GridLayer.Floor, cell];
        _house.World.Place((HouseItem)ItemDatabase.CreateItem(_toggle ? TileFloor : TeakFloor, ItemQuality.Biasa)!, cell);
        _house.SoftLoad();
        ItemDatabase.ReleaseItem(replaced);
    }
}
