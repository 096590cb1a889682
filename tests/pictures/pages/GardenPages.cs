/*
 * Stages garden scenes and plays the pointer gestures in them, so that each page stops at one
 * moment of the work. Every entry of All starts in Enter or Sow, which load a scene, set the
 * player's place and refill the bag. Use and Drag then move a simulated pointer and let game time
 * pass, since the game reacts to input while it is stepped. Input, bag and scene are shared with
 * other pages, so both starting methods release the pointer before they set up anything.
 */
using System.Numerics;
using actor;
using core;
using environment;
using item;
using outfit;

namespace pictures;

/// <summary>Gardens, and the work in them.</summary>
internal sealed class GardenPages(Stage stage, Action<string, string> startAt)
{
    // Plants of the reference picture, from the first cell of each row. The numbers are stages of growth, negative if not watered
    // today.
    private static readonly (string Seed, GridPoint First, int[] Stages)[] s_rows =
    [
        ("Jagung", new(0, 8), [2, -3, 4, 5, 5]),
        ("Stroberi", new(0, 6), [1, 3, 4, 5, 5]),
        ("Singkong", new(13, 8), [3, 4, 5]),
        ("Tomat", new(19, 8), [-4, 5]),
        ("Wortel", new(13, 6), [-1, 3, 4, 5, 5]),
        ("Cabai", new(0, 2), [2, 3, 4, 5, 5]),
        ("Semangka", new(0, 0), [1, 3, -4, 5, 5]),
        ("Melati", new(13, 2), [3, 4, 5, 5]),
        ("Bayam", new(13, 0), [-3, 5]),
        ("Kangkung", new(17, 0), [0, 4, 5]),
    ];

    private static InventorySystem Inventory => SystemLocator.InventorySystem;
    /// <summary>
    /// Looked up at each access, so it follows the current scene. It has to be read after startAt,
    /// because the result is taken to be non-null.
    /// </summary>
    private static WorldGrid Garden => SystemLocator.EnvironmentSystem.GetGrid(GLOBAL.CurrentScene)!;

    public ScreenshotPage[] All =>
    [
        new("garden", _ => Enter()),
        new("garden-card", _ => PointAtJasmine()),
        new("garden-sowing", _ => Sow()),
        new("garden-watering", _ => Use("bag1", new(13, 6)), Seconds: 0.1f),
        new("garden-cutting", _ => Use("bag2", new(8, 6)), Seconds: 0.1f),
        new("garden-harvest", _ => Harvest()),
    ];

    /// <summary>Shows the garden of the reference picture, with every kind of plant.</summary>
    private void Enter()
    {
        stage.Input.Release(); // another page may hold an item
        startAt("Kebun Rumah Player", "08:30");
        // Removing changes the collection that is being read, so the loop runs over a copy.
        foreach (GridObjectItem plant in Garden.Objects.ToArray()) Garden.Remove(plant, processRelease: true);
        foreach ((string seed, GridPoint first, int[] stages) in s_rows)
        {
            // Plants stand two cells apart: the five stages of "Jagung" from (0, 8) go to x = 0,
            // 2, 4, 6 and 8, all at y = 8.
            for (int i = 0; i < stages.Length; i++) Plant(seed, stages[i], first + new GridPoint(2 * i, 0));
        }
        // Continues the "Melati" row, whose four plants end at x = 19, with an unwatered one of
        // health 1.
        Plant("Melati", -4, new(21, 2)).health = 1;
        GLOBAL.Player.Position = new Vector2(336, 118) / WorldDrawable.DrawingUnits;
        GLOBAL.Player.FaceDirection = FaceDirection.Left;
        SystemLocator.CostumeSystem.Loadout.Equip(stage.Content.Get<Outfit>("Baju Kebun"));
        GLOBAL.Player.Despawn(); // applies the new clothes
        GLOBAL.Player.Spawn();
        Inventory.Bag.Clear();
        // The order counts: Use and its callers address these tools by slot name, "bag1" for the
        // first and "bag2" for the second.
        AddItems("Gembor", 1);
        AddItems("Gunting Tanaman", 1);
        AddItems("Bibit Kangkung", 9);
        stage.StepSeconds(1);
    }

    private void PointAtJasmine()
    {
        // The whole garden is set up again, so the page does not depend on which one ran before
        // it.
        Enter();
        PointAt(stage.World.View.ToPixels(new Vector2(408, 108) / WorldDrawable.DrawingUnits));
    }

    /// <summary>Shows one seed sown, and another one while it is dragged.</summary>
    private void Sow()
    {
        stage.Input.Release();
        startAt("Kebun Rumah Ibu", "10:30");
        GLOBAL.Player.Position = new Vector2(300, 180) / WorldDrawable.DrawingUnits;
        Inventory.Bag.Clear();
        AddItems("Gembor", 1);
        AddItems("Bibit Kangkung", 4);
        stage.StepSeconds(1.5f);
        // Drag leaves the button pressed. The release after it drops the first seed, and four
        // seconds pass before the next drag begins.
        Drag("bag2", new(4, 2));
        stage.Input.Release();
        stage.StepSeconds(4);
        // Not released, so the picture shows the seed still in the hand. The next page's setup has
        // to let go of it.
        Drag("bag2", new(2, 0));
    }

    /// <summary>Uses a tool, and stops in the middle of the gesture.</summary>
    private void Use(string tool, GridPoint cell)
    {
        Enter();
        Drag(tool, cell);
        stage.Input.Release();
        // The gesture is under way after 0.6 seconds. The page entries for watering and cutting
        // add 0.1 seconds of their own.
        stage.StepSeconds(0.6f);
    }

    private void Harvest()
    {
        // Cell (8, 6) holds the fifth plant of the "Stroberi" row, at stage 5. Use stops in
        // mid-gesture, and the three seconds after it let the cut finish.
        Use("bag2", new(8, 6));
        stage.StepSeconds(3);
    }

    private PlantInstance Plant(string seed, int growth, GridPoint cell)
    {
        // Stages 0 and 5 are stored as they are; the others become (|growth| - 0.5) / 4, so 1
        // gives 0.125, -3 gives 0.625 and 4 gives 0.875. The sign decides the watering, so a plant
        // at stage 0 counts as watered.
        var plant = (PlantInstance)ItemDatabase.CreateItem(stage.Content.Get<ItemData>("Bibit " + seed), ItemQuality.Biasa)!;
        (plant.percentHarvest, plant.isWatering) = (growth is 0 or 5 ? growth : (Math.Abs(growth) - 0.5f) / 4, growth >= 0);
        Garden.Place(plant, cell);
        return plant;
    }

    private void AddItems(string itemName, int count) => Inventory.AddItem(stage.Content.Get<ItemData>(itemName), ItemQuality.Biasa, count);

    /// <summary>Drags an item to a cell without dropping it.</summary>
    private void Drag(string slotName, GridPoint cell)
    {
        for (int i = 0; i < 2; i++) // the slot moves up near the pointer
        {
            // Found and measured again in the second pass, because the first position is out of
            // date once the slot has moved.
            Element slot = stage.Canvases.Find(slotName)!;
            PointAt(Vector2.Transform(slot.Size / 2, slot.ToWindow));
            stage.StepSeconds(0.5f);
        }
        stage.Input.Press();
        stage.StepFrames();
        // A short move of 60 pixels comes before the jump to the cell. PointAt steps frames after
        // each, so the game sees two separate moves with the button down.
        PointAt(stage.Input.Pointer - new Vector2(0, 60));
        PointAt(cell);
        stage.StepSeconds(0.5f);
    }

    /// <summary>
    /// Half a cell is added to the cell's position to aim at its middle.
    /// </summary>
    private void PointAt(GridPoint cell) =>
        PointAt(stage.World.View.ToPixels(Garden.area[cell].position + new Vector2(Garden.area.cellSize / 2)));

    private void PointAt(Vector2 pixels)
    {
        // The pointer is moved before the frames are stepped, so those frames already see the new
        // position.
        stage.Input.MovePointer(pixels);
        stage.StepFrames();
    }
}
