using System.Collections;
using System.Text.Json.Nodes;
using BenchmarkDotNet.Attributes;
using core;
using environment;
using item;
using save;
using tovarine.util;

namespace bench;

/// <summary>
/// Measures saving one played year when all seven slots are full: at most 50 ms, nearly all of it in the background. Only the
/// snapshot is taken within a frame, and must be far below its 16 ms.
/// </summary>
public class SaveBench : GameBench
{
    // Ids of items.
    private const int Chili = 42;
    private const int FirstFurniture = 140;
    private const int FirstFloor = 160;

    private readonly SaveRunner _saveRunner = new();

    [GlobalSetup]
    public void Begin()
    {
        BootInto("Rumah Ibu");

        Stage.Persistent.Add("Save runner").Add(_saveRunner);
        FillBags();
        FillPlaces();
        for (_saveRunner.Slot = UserFileType.Local_0; _saveRunner.Slot < UserFileType.Paid_0; _saveRunner.Slot++) Save();
        Save();
        Console.WriteLine($"// The saves take {new FileInfo(Path.Combine(Stage.Platform.DataFolder, "saves.db")).Length / 1024} kB.");
    }

    [Benchmark]
    public void Save()
    {
        Coroutine saving = _saveRunner.Run(_saveRunner.Save());
        while (!saving.IsDone) StepOnce();
        if (saving.Failure is { } failure) throw failure;
    }

    [Benchmark(Baseline = true)]
    public object TakeSnapshot() => (SystemRegistry.Snapshot(), SystemRegistry.SnapshotShared());

    private static void FillBags()
    {
        InventorySystem inventory = SystemLocator.InventorySystem;
        ItemData[] all = [.. Stage.Current.Content.All<ItemData>()];
        foreach (ItemData data in all) inventory.AddItem(data, ItemQuality.Biasa, count: 5);
    }

    /// <summary>Fills one garden with as much as all gardens and houses of the game can hold.</summary>
    private static void FillPlaces()
    {
        var world = new WorldGrid(0, GridArea.FromPlan([.. Enumerable.Repeat(new string('.', 44), 24)], default, cellSize: 0.64f));
        foreach (GridPoint cell in world.area.Points)
        {
            PlaceItem(cell.y < 8 ? Chili : FirstFloor + cell.x % 2, cell);
            if (cell.y >= 8 && cell.x % 4 == 0 && cell.y % 3 == 0) PlaceItem(FirstFurniture + cell.x / 4, cell);
        }
        SceneData garden = SystemLocator.EnvironmentSystem.AllScenes.First(static place => place.worldGrid is not null);
        var room = new JsonObject { ["name"] = garden.name, ["data"] = WorldGridJsonCodec.Write(world) };
        var saved = new JsonObject { ["worldGrid"] = new JsonArray(room) };
        SystemLocator.EnvironmentSystem.Load(saved);

        void PlaceItem(int id, GridPoint cell) => world.Place((GridObjectItem)ItemDatabase.CreateItem(id, ItemQuality.Biasa)!, cell);
    }

    /// <summary>Runs the coroutine that saves the game.</summary>
    private sealed class SaveRunner : Component
    {
        public UserFileType Slot { get; set; }

        public IEnumerator Save()
        {
            WaitTask<RequestResult> saving = UserFileService.Save("Ayu", Slot, GLOBAL.UserId, new DateTime(2026, 1, 1), "Panen");
            yield return saving;
            if (saving.Result.IsFail) throw new InvalidOperationException(saving.Result.message);
        }
    }
}
