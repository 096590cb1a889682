/*
 * Draws a bag and a chest from the widgets of the interface, filled with fixed samples, so no
 * inventory or running game is needed. The constructor creates both windows, and Slots fills their
 * grids from the same list. The background follows in OnCreate.
 */
using actor;
using screens;
using userInterface;

namespace pictures;

/// <summary>Two panels side by side, with titles, slots, a card and a scroll bar.</summary>
internal sealed class BagPage : Canvas
{
    /// <summary>
    /// The order decides the slot: entry 0 goes into the first one. With 11 entries, the slots from
    /// index 11 on stay empty.
    /// </summary>
    private static readonly (string Item, int Count, int Quality)[] s_items =
    [
        ("058-cabai", 12, 2), ("059-tomat", 8, 0), ("107-bandeng", 3, 3), ("066-telur", 6, 0), ("054-kelapa", 2, 0),
        ("088-nasi-goreng", 2, 3), ("050-pisang", 5, 1), ("064-melati", 4, 0), ("033-buku-tulis", 0, 0), ("022-joran-bambu", 0, 0),
        ("020-gembor", 0, 0),
    ];

    private readonly UITheme _theme;
    private readonly PersonPictures _personPictures;

    public BagPage(UITheme theme, PersonPictures personPictures)
    {
        _personPictures = personPictures;
        // Must be set before Children, since Bag and Chest read it while they are created.
        _theme = theme;
        Children = [theme.CreateBackdrop(), Bag(), Chest()];
    }

    /// <summary>
    /// The background is built into the scene, which the canvas knows only once it has been added
    /// to one.
    /// </summary>
    protected override void OnCreate() => new MainMenuBackground(Object.Scene, _personPictures).Build(cameraX: 950);

    private PaperWindow Bag() => new(_theme, "Tas Ayu", "bag")
    {
        X = 72,
        Y = 72,
        Width = 864,
        Height = 936,
        Children =
        [
            new Grid { X = 24, Columns = 5, Spacing = 16, Children = [.. Slots(15, locked: 2)] },
            new Card(_theme)
            {
                X = -8,
                Y = 440,
                Width = 768,
                Height = 284,
                Children =
                [
                    new Image(Item("058-cabai")) { Width = 112, Height = 112, X = 4, Y = -8 },
                    new Label("Cabai Merah", _theme.Style("name")) { X = 136, Y = -8 },
                    new Image(_theme.Picture("badge-quality-2")) { X = 420, Y = -4 },
                    new Label("Pedas dan segar, baru dipetik.", _theme.Style("small")) { X = 136, Y = 54 },
                    new TextButton(_theme, "Pindahkan", isMain: true) { Y = 126, Width = 344 },
                    new TextButton(_theme, "Makan") { X = 368, Y = 126, Width = 344 },
                ],
            },
        ],
    };

    private PaperWindow Chest()
    {
        // Kept in a variable because the scroll bar needs the same instance. X and Y of -16 cancel
        // the padding, so the grid still begins at the edge.
        var scrollArea = new ScrollArea
        {
            X = -16,
            Y = -16,
            Padding = 16, // badges extend beyond their slots
            Width = 740,
            Height = 732,
            Children = [new Grid { Columns = 5, Spacing = 16, Children = [.. Slots(50, locked: 0)] }],
        };
        return new PaperWindow(_theme, "Peti Kayu", "crafting", isIndigo: true)
        {
            X = 984,
            Y = 72,
            Width = 864,
            Height = 936,
            Children = [scrollArea, new Scroller(_theme, scrollArea) { X = 732, Height = 700 }, new CloseButton(_theme, () => { })],
        };
    }

    private IEnumerable<ItemSlot> Slots(int count, int locked)
    {
        for (int i = 0; i < count; i++)
        {
            // In the bag, 15 slots with 2 locked lock indexes 13 and 14. The chest locks none, and
            // so its first slot is not highlighted either.
            var slot = new ItemSlot(_theme) { IsLocked = i >= count - locked, IsHighlighted = i == 0 && locked > 0 };
            if (i < s_items.Length) slot.Show(Item(s_items[i].Item), s_items[i].Count, s_items[i].Quality);
            yield return slot;
        }
    }

    private UIPicture Item(string name) => _theme.Stage.Pictures.Get("items/" + name);
}
