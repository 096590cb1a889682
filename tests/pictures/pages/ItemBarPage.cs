/*
 * Shows the item bar over the menu background while one item is dragged out of it. The constructor
 * makes the bar, OnCreate fills it from a temporary bag, and OnStart runs the coroutine that moves
 * the pointer. The drag is never finished, so OnDisable has to put the shared input back for the
 * next page.
 */
using System.Collections;
using System.Numerics;
using actor;
using item;
using screens;
using userInterface;

namespace pictures;

/// <summary>The item bar, with one item lifted and the drop targets visible.</summary>
internal sealed class ItemBarPage : Canvas
{
    private static readonly (string Item, int Count, ItemQuality Quality)[] s_items =
    [
        ("Kursi Plastik", 1, ItemQuality.Biasa),
        ("Tumis Kangkung", 1, ItemQuality.Biasa),
        ("Nasi Goreng", 2, ItemQuality.Premium),
        ("Cabai", 10, ItemQuality.Superior),
    ];

    private readonly PersonPictures _personPictures;
    private readonly PlayerBagView _itemBar;
    private readonly int _draggedSlot;

    public ItemBarPage(UITheme theme, PersonPictures personPictures, int draggedSlot)
    {
        _personPictures = personPictures;
        _draggedSlot = draggedSlot;
        _itemBar = new PlayerBagView(theme);
        Children = [_itemBar];
    }

    protected override void OnCreate()
    {
        new MainMenuBackground(Object.Scene, _personPictures).Build(cameraX: 950);
        var bag = new Inventory(5);
        foreach ((string item, int count, ItemQuality quality) in s_items)
        {
            // One item is added per piece, fourteen in all, and the bar then gets the resulting
            // slots.
            for (int i = 0; i < count; i++) bag.Add(ItemDatabase.CreateItem(Stage.Content.Get<ItemData>(item), quality)!);
        }
        _itemBar.Set(bag.Slots);
    }

    protected override void OnStart() => Run(DragItem());

    protected override void OnDisable()
    {
        base.OnDisable();
        _itemBar.Unset();
        // Moves the pointer to (-1, -1), outside the window, so nothing on the next page is
        // hovered.
        Stage.Input.MovePointer(new Vector2(-1));
        Stage.Input.Release();
    }

    private IEnumerator DragItem()
    {
        yield return Wait.Seconds(1);
        // Slots are 144 units apart: slot 0 is pressed at x = 775, slot 2 at x = 1063.
        PointAt(775 + 144 * _draggedSlot, 1000);
        Stage.Input.Press();
        // The button is down for a frame before the pointer moves, so press and drag arrive one
        // after the other.
        yield return null;
        PointAt(900, 700);
        yield return null;
        PointAt(620, 830);
    }

    /// <summary>
    /// Takes page units and scales them to the pixels that the input expects.
    /// </summary>
    private void PointAt(float x, float y) => Stage.Input.MovePointer(new Vector2(x, y) * PixelsPerUnit);
}
