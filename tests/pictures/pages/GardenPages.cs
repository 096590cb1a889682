using System.Numerics;
using actor;
using core;
using environment;
using item;

namespace pictures;

/// <summary>Her gardens, and what she does there.</summary>
internal sealed class GardenPages(Stage stage, Action<string, string> walk)
{
    private const float Frame = 1 / 60f;

    public GalleryPage[] All =>
    [
        new("garden-ibu", _ => Work()),
    ];

    /// <summary>She has been asked to sow three seeds, and a fourth is in the air.</summary>
    private void Work()
    {
        walk("Kebun Rumah Ibu", "10:30");
        GLOBAL.Player.Position = new Vector2(336, 150) / Thing.DrawingUnits;
        SystemLocator.InventorySystem.Bag.Clear();
        SystemLocator.InventorySystem.AddItem(stage.Content.Get<ItemData>("Gembor"), ItemQuality.Biasa);
        SystemLocator.InventorySystem.AddItem(stage.Content.Get<ItemData>("Bibit Kangkung"), ItemQuality.Biasa, 9);
        Wait(1.5f);
        foreach (int column in (int[])[0, 2, 4]) Drag("bag2", new(column, 0));
        Wait(3);
        Drag("bag2", new(6, 2), letsGo: false);
    }

    private void Drag(string thing, GridPoint cell, bool letsGo = true)
    {
        WorldGrid garden = SystemLocator.EnvironmentSystem.GetWorld(GLOBAL.CurrentScene)!;
        Element slot = stage.Canvases.Find(thing)!;
        PointAt(Vector2.Transform(slot.Size / 2, slot.ToWindow));
        Wait(0.5f);
        PointAt(Vector2.Transform(slot.Size / 2, slot.ToWindow));
        stage.Input.Press();
        stage.Step(Frame);
        PointAt(stage.Input.Pointer - new Vector2(0, 60));
        PointAt(stage.World.View.ToPixels(garden.area[cell].position + new Vector2(garden.area.cellSize / 2)));
        stage.Step(Frame);
        if (letsGo) stage.Input.Release();
        stage.Step(Frame);
    }

    private void PointAt(Vector2 pixels)
    {
        stage.Input.MovePointer(pixels);
        stage.Step(Frame);
    }

    private void Wait(float seconds)
    {
        for (float left = seconds; left > 0; left -= Frame) stage.Step(Frame);
    }
}
