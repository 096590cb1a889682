using audio;
using core;
using userInterface;

namespace item;

/// <summary>
/// The inventory screen: the bag and, beside it, an open chest, or else the overflow until it is empty. A tap moves a stack to the
/// chest or back; a long press splits it.
/// </summary>
public sealed class InventoryPanel : ContentView
{
    private const float WindowWidth = 864, WindowHeight = 936, WindowY = 72;

    // The bag is centred while it is alone.
    private const float LeftX = 72, MiddleX = (1920 - WindowWidth) / 2, RightX = 984;

    private readonly UITheme _theme;
    private readonly Element _windows = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly BagPanel _bag;
    private readonly SplitBox _split;
    private ContainerPanel? _other;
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
            Dropped = static thing => Bring(thing, Hers.Bag),
        };
        _split = new SplitBox(theme, _bag.OfferDropAreas, _bag.Rest);
        _windows.Children = [_bag];
        Children = [theme.Shade(), new ScreenPage { Children = [_windows, _split] }];
    }

    public bool HasChest => _mode == PanelMode.Floating;

    /// <summary>The inventory shown beside the bag.</summary>
    private Inventory Beside => _mode == PanelMode.Full ? Hers.Overflow : _chest!;

    private static InventorySystem Hers => SystemLocator.InventorySystem;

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
        Hers.Bag.Changed += _bag.Entitle;
        Arrange();
    }

    protected override void OnDisable()
    {
        Hers.Bag.Changed -= _bag.Entitle;
        _split.Close();
        _bag.Unset();
        _other?.Unset();
        base.OnDisable();
    }

    protected override void OnUpdate()
    {
        Stage.Current.Input.Chosen = _bag.Described;
        if (HasChest) return;

        bool isFull = _mode == PanelMode.Full;
        if (Hers.Overflow.IsEmpty == isFull || (isFull && _other!.Places < Hers.Overflow.Slots.Count)) Arrange();
        if (_mode == PanelMode.Full) _other!.Shorten();
    }

    private void Back() => UISystem.Panels.Pop();

    private void Arrange()
    {
        _split.Close();
        _mode = _chest is not null ? PanelMode.Floating : Hers.Overflow.IsEmpty ? PanelMode.Bag : PanelMode.Full;
        _bag.Set(Hers.BagSlots, _mode);
        _bag.X = _mode == PanelMode.Bag ? MiddleX : LeftX;
        if (_other is not null)
        {
            _other.Unset();
            _windows.Remove(_other);
        }
        _other = _mode switch
        {
            PanelMode.Full => ContainerPanel.OfOverflow(_theme, Hers.Overflow, NewOtherView, ConfirmDeleteFullItem, Back),
            PanelMode.Floating => new ContainerPanel(_theme, _chest!, NewOtherView, Back),
            _ => null,
        };
        if (_other is null) return;

        _other.Dropped = thing => Bring(thing, Beside);
        (_other.X, _other.Y, _other.Width, _other.Height) = (RightX, WindowY, WindowWidth, WindowHeight);
        _windows.Add(_other);
    }

    private ItemSlotView NewOtherView(string name) => NewView(name, view => Move(view, Hers.Bag));

    private ItemSlotView NewView(string name, Action<ItemSlotView> click)
    {
        var view = new ItemSlotView(_theme) { Name = name };
        view.Clicked = () => click(view);
        view.OnHold += held => _split.Open(held);
        view.OnBeginDragEvent += lifted => _bag.OfferDropAreas(lifted);
        view.OnEndDragEvent += _ => _bag.Rest();
        return view;
    }

    private void OnBagSlotClicked(ItemSlotView view)
    {
        if (_mode == PanelMode.Floating) Move(view, Beside);
        else _bag.Describe(view);
    }

    /// <summary>Handles a drop beside the slots of a window like a tap. False if the items are already in that inventory.</summary>
    private static bool Bring(ItemSlotView view, Inventory target)
    {
        if (view.Slot!.Inventory == target) return false;

        Move(view, target);
        return true;
    }

    /// <summary>Moves as much of the stack as fits.</summary>
    private static void Move(ItemSlotView view, Inventory target)
    {
        IItem first = view.Slot!.Items[^1]; // the newest is moved first, and the slot may be refilled at once
        target.MoveFrom(view.Slot);
        if (!view.Slot.Items.Contains(first)) return;

        GLOBAL.SoundLibrary.full.PlaySound();
        view.Shake();
    }

    /// <summary>Asks for confirmation, and shows the items that would be lost.</summary>
    private void ConfirmDeleteFullItem()
    {
        ItemSlot[] lost = [.. from slot in Hers.Overflow.Slots where slot.Count > 0 && !slot.Items[0].IsDear select Picture(slot)];
        var things = new Grid { Columns = Math.Clamp(lost.Length, 1, 5), Spacing = 16, Children = lost };
        // A long list scrolls, so that the buttons stay inside the window.
        Element subject = lost.Length <= 20 ? things : new ScrollArea { Width = 720, Height = 640, Padding = 8, Children = [things] };
        UISystem.GetPopUp<PopUpQuestion>().Set(
            BagTexts.SureToLoseAll, yes: DeleteAllFullItem, no: null, close: null, subject, yesIcon: "trash", isRisky: true);
    }

    private GetItemView Picture(InventorySlot slot) => new(_theme, slot.Icon!, slot.Count, slot.Quality);

    /// <summary>Discards the overflow, except for special items. The panel shows those again next time.</summary>
    private void DeleteAllFullItem()
    {
        IItem[] lost = [.. Hers.Overflow.Slots.SelectMany(static slot => slot.Items).Where(static piece => !piece.IsDear)];
        Array.ForEach(lost, ItemDatabase.ReleaseItem);
        GLOBAL.SoundLibrary.garbage.PlaySound();
        if (IsRunning) Back();
    }
}

internal enum PanelMode
{
    /// <summary>The bag alone.</summary>
    Bag,

    /// <summary>The bag and the overflow.</summary>
    Full,

    /// <summary>The bag and a chest.</summary>
    Floating,
}
