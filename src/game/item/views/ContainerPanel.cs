using actor;
using core;
using userInterface;

namespace item;

/// <summary>The inventory beside the bag: a chest, or the overflow.</summary>
internal sealed class ContainerPanel : ItemPanel
{
    private const int Columns = 5;

    // Slots that the overflow always shows. There are more only while it needs them.
    private const int DefaultSlotCount = 10;

    private const float Spacing = 16;

    // Space for the quality stars, which extend beyond their slots.
    private const float StarMargin = 16;

    private const float ListWidth = 740, ListHeight = 732;

    // Leaves room for the advice and the button below the list.
    private const float OverflowListHeight = 304;

    // Villager whose portrait is shown beside the advice to make room.
    private const string Adviser = "mang-pepeng";

    private readonly ItemSlotView[] _views;

    private ContainerPanel(
        UITheme theme, Inventory inventory, Func<string, ItemSlotView> newView, Action close, string title, float listHeight)
        : base(theme, title, "chest", isIndigo: true)
    {
        _views = [.. inventory.Slots.Select((slot, i) =>
        {
            ItemSlotView view = newView($"chest{i + 1}");
            view.Set(slot);
            return view;
        })];
        var list = new ScrollArea
        {
            X = -StarMargin,
            Y = -StarMargin,
            Padding = StarMargin,
            Width = ListWidth,
            Height = listHeight,
            Children = [new Grid { Columns = Columns, Spacing = Spacing, Children = _views }],
        };
        Children =
        [
            list,
            new Scroller(theme, list) { X = 732, Height = listHeight - 2 * StarMargin },
            new CloseButton(theme, close) { Name = "close", Sound = ButtonSound.CloseInventory },
        ];
    }

    /// <summary>Creates the window for a chest.</summary>
    /// <param name="theme">The UI theme.</param>
    /// <param name="chest">Contents of the chest.</param>
    /// <param name="newView">Creates a slot widget with this name.</param>
    /// <param name="close">Closes the inventory panel.</param>
    public static ContainerPanel ForChest(UITheme theme, Inventory chest, Func<string, ItemSlotView> newView, Action close) =>
        new(theme, chest, newView, close, chest.Name, ListHeight);

    /// <summary>Creates the window for the overflow, which can be kept for later or discarded.</summary>
    public static ContainerPanel ForOverflow(
        UITheme theme, Inventory overflow, Func<string, ItemSlotView> newView, Action throwAllAway, Action close)
    {
        var window = new ContainerPanel(theme, overflow, newView, close, BagTexts.OverflowTitle, OverflowListHeight);
        window.Add(new Image(GLOBAL.PersonPictures.Icon(Adviser)) { X = 8, Y = 344, Width = 152, Height = 152 });
        window.Add(new Image(theme.Picture("bubble"))
        {
            X = 160,
            Y = 348,
            Width = 584,
            Padding = theme.GetPadding("bubble"),
            Children = [new Label(BagTexts.OverflowAdvice, theme.Style("small") with { LineHeight = 42 })],
        });
        window.Add(new TextButton(theme, BagTexts.ThrowAllAway, "trash")
        {
            Name = "throwAllAway",
            Anchor = Anchor.Top,
            Y = 564,
            Clicked = throwAllAway,
        });
        return window;
    }

    /// <summary>Number of slot widgets, including empty ones.</summary>
    public int SlotCount => _views.Length;

    /// <summary>
    /// Returns to the usual number of slots when the overflow has become small enough, and moves the last items up.
    /// </summary>
    public void TrimSlots()
    {
        if (_views.Length <= DefaultSlotCount) return;

        bool fitsDefaultSlots = _views.Count(static view => view.Item is not null) <= DefaultSlotCount;
        foreach (ItemSlotView view in _views.AsSpan(DefaultSlotCount))
        {
            view.IsVisible = !fitsDefaultSlots;
            if (!fitsDefaultSlots || view.Item is null) continue;

            ItemSlotView freeView = _views.First(static candidate => candidate.Item is null);
            freeView.Slot!.MoveFrom(view.Slot!);
        }
    }

    public void Unset() => Array.ForEach(_views, static view => view.Unset());
}
