using audio;
using core;
using userInterface;

namespace item;

/// <summary>
/// The inventory screen: the bag and, beside it, an open chest, or else the overflow until it is empty. A tap moves a stack into the
/// bag or to the chest; without a chest, a tap on an item in the bag shows its details. A long press splits a stack.
/// </summary>
public sealed class InventoryPanel : ContentView
{
    private const float WindowWidth = 864, WindowHeight = 936, WindowY = 72;

    // The bag is centred while it is alone.
    private const float LeftX = 72, CenterX = (1920 - WindowWidth) / 2, RightX = 984;

    // Layout of the items in the question before the overflow is discarded.
    private const int IconColumns = 5, MaxIconsWithoutScrolling = 4 * IconColumns;

    private readonly UITheme _theme;
    private readonly Element _windows = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly BagPanel _bag;
    private readonly SplitBox _splitBox;
    private ContainerPanel? _containerPanel;
    private Inventory? _chest;
    private PanelMode _mode;

    public InventoryPanel(UITheme theme)
    {
        _theme = theme;
        _bag = new BagPanel(theme, name => NewView(name, OnBagSlotClicked), Back)
        {
            Y = WindowY,
            Width = WindowWidth,
            Height = WindowHeight,
            Dropped = static slotView => MoveDropped(slotView, Inventories.Bag),
        };
        _splitBox = new SplitBox(theme, _bag.UpdateDropAreas, _bag.Reset);
        _windows.Children = [_bag];
        Children = [theme.CreateBackdrop(), new ScreenPage { Children = [_windows, _splitBox] }];
    }

    public bool HasChest => _mode == PanelMode.Floating;

    /// <summary>The inventory shown beside the bag.</summary>
    private Inventory OtherInventory => _mode == PanelMode.Full ? Inventories.Overflow : _chest!;

    private static InventorySystem Inventories => SystemLocator.InventorySystem;

    /// <summary>Stacks of the overflow, except for special items.</summary>
    private static IEnumerable<InventorySlot> DiscardableStacks =>
        Inventories.Overflow.Stacks.Where(static slot => !slot.Items[0].IsSpecial);

    /// <summary>Opens the panel with a chest beside the bag.</summary>
    public static void Open(Inventory chest)
    {
        UISystem.Panels.Push<InventoryPanel>(panel => panel.Set(chest));
        GLOBAL.SoundLibrary.openInventory.PlaySound();
    }

    /// <summary>Shows the chest, also while items wait in the overflow: the player may put others into it to make room.</summary>
    public void Set(Inventory chest)
    {
        _chest = chest;
        Arrange();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Inventories.Bag.Changed += _bag.UpdateTitle;
        Arrange();
    }

    protected override void OnDisable()
    {
        Inventories.Bag.Changed -= _bag.UpdateTitle;
        _splitBox.Close();
        _bag.Unset();
        _containerPanel?.Unset();
        base.OnDisable();
    }

    protected override void OnUpdate()
    {
        Stage.Input.SelectedItem = _bag.DescribedSlot;
        if (HasChest) return;

        bool showsOverflow = _mode == PanelMode.Full;
        bool hasOverflow = !Inventories.Overflow.IsEmpty;
        bool lacksSlots = showsOverflow && _containerPanel!.SlotCount < Inventories.Overflow.Slots.Count;
        if (showsOverflow != hasOverflow || lacksSlots) Arrange(); // changes the mode
        if (_mode == PanelMode.Full) _containerPanel!.TrimSlots();
    }

    private void Back() => UISystem.Panels.Pop();

    private void Arrange()
    {
        _splitBox.Close();
        _mode = GetMode();
        _bag.Show(Inventories.BagSlots, _mode);
        _bag.X = _mode == PanelMode.Bag ? CenterX : LeftX;
        if (_containerPanel is not null)
        {
            _containerPanel.Unset();
            _windows.Remove(_containerPanel);
        }
        _containerPanel = _mode switch
        {
            PanelMode.Full => ContainerPanel.ForOverflow(_theme, Inventories.Overflow, NewContainerView, ConfirmDeleteFullItem, Back),
            PanelMode.Floating => ContainerPanel.ForChest(_theme, _chest!, NewContainerView, Back),
            _ => null,
        };
        if (_containerPanel is null) return;

        _containerPanel.Dropped = slotView => MoveDropped(slotView, OtherInventory);
        _containerPanel.X = RightX;
        _containerPanel.Y = WindowY;
        _containerPanel.Width = WindowWidth;
        _containerPanel.Height = WindowHeight;
        _windows.Add(_containerPanel);
    }

    private PanelMode GetMode()
    {
        if (_chest is not null) return PanelMode.Floating;

        return Inventories.Overflow.IsEmpty ? PanelMode.Bag : PanelMode.Full;
    }

    private ItemSlotView NewContainerView(string name) => NewView(name, view => Move(view, Inventories.Bag));

    private ItemSlotView NewView(string name, Action<ItemSlotView> click)
    {
        var view = new ItemSlotView(_theme) { Name = name };
        view.Clicked = () => click(view);
        view.OnHold += pressedView => _splitBox.Open(pressedView);
        view.OnBeginDragEvent += draggedView => _bag.UpdateDropAreas(draggedView);
        view.OnEndDragEvent += _ => _bag.Reset();
        return view;
    }

    private void OnBagSlotClicked(ItemSlotView view)
    {
        if (_mode == PanelMode.Floating) Move(view, OtherInventory);
        else _bag.ToggleDetails(view);
    }

    /// <summary>Handles a drop beside the slots of a window like a tap. False if the items are already in that inventory.</summary>
    private static bool MoveDropped(ItemSlotView view, Inventory target)
    {
        if (view.Slot!.Inventory == target) return false;

        Move(view, target);
        return true;
    }

    /// <summary>Moves as much of the stack as fits.</summary>
    private static void Move(ItemSlotView view, Inventory target)
    {
        IItem newestItem = view.Slot!.Items[^1]; // the newest is moved first, and the slot may be refilled at once
        target.MoveFrom(view.Slot);
        if (!view.Slot.Items.Contains(newestItem)) return;

        GLOBAL.SoundLibrary.full.PlaySound();
        view.Shake();
    }

    /// <summary>Asks whether to discard the overflow, and shows the items that would be lost.</summary>
    private void ConfirmDeleteFullItem()
    {
        ItemSlot[] icons = [.. DiscardableStacks.Select(NewItemIcon)];
        var grid = new Grid { Columns = Math.Clamp(icons.Length, 1, IconColumns), Spacing = 16, Children = icons };
        // A long list scrolls, so that the buttons stay inside the window.
        Element subject = icons.Length <= MaxIconsWithoutScrolling
            ? grid
            : new ScrollArea { Width = 720, Height = 640, Padding = 8, Children = [grid] };
        UISystem.GetPopUp<PopUpQuestion>().Set(
            BagTexts.ConfirmThrowAllAway, yes: DeleteAllFullItem, no: null, close: null, subject, yesIcon: "trash", isRisky: true);
    }

    private GetItemView NewItemIcon(InventorySlot slot) => new(_theme, slot.Icon!, slot.Count, slot.Quality);

    /// <summary>Discards the overflow, except for special items. The panel shows those again next time.</summary>
    private void DeleteAllFullItem()
    {
        IItem[] discardedItems = [.. DiscardableStacks.SelectMany(static slot => slot.Items)];
        Array.ForEach(discardedItems, ItemDatabase.ReleaseItem);
        GLOBAL.SoundLibrary.garbage.PlaySound();
        if (IsRunning) Back();
    }
}

/// <summary>What the inventory panel shows beside the bag.</summary>
internal enum PanelMode
{
    /// <summary>Nothing: the bag is alone.</summary>
    Bag,

    /// <summary>The overflow. By now, the bag itself may have room again.</summary>
    Full,

    /// <summary>A chest.</summary>
    Floating,
}
