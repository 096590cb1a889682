using audio;
using core;
using userInterface;

namespace item;

/// <summary>
/// Her bag, all of it. Beside it she may have a chest open, or what has not found room in the bag: that waits there until she
/// has made some, or has thrown it away. A tap brings a stack into a chest and out again, a long press divides it.
/// </summary>
public sealed class InventoryPanel : ContentView
{
    private const float WindowWidth = 864, WindowHeight = 936, WindowY = 72;

    // The bag stands in the middle while it is alone.
    private const float LeftX = 72, MiddleX = (1920 - WindowWidth) / 2, RightX = 984;

    private readonly Kit _kit;
    private readonly Element _windows = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly BagWindow _bag;
    private readonly SplitBox _split;
    private OtherWindow? _other;
    private Inventory? _chest;
    private PanelMode _mode;

    public InventoryPanel(Kit kit)
    {
        _kit = kit;
        _bag = new BagWindow(kit, name => NewView(name, OnBagSlotClicked), Back)
        {
            Y = WindowY,
            Width = WindowWidth,
            Height = WindowHeight,
            Dropped = static thing => Bring(thing, Hers.Bag),
        };
        _split = new SplitBox(kit, _bag.OfferDropAreas, _bag.Rest);
        _windows.Children = [_bag];
        Children = [kit.Shade(), new ScreenPage { Children = [_windows, _split] }];
    }

    /// <summary>A chest is open beside her bag.</summary>
    public bool HasChest => _mode == PanelMode.Floating;

    /// <summary>What lies beside her bag.</summary>
    private Inventory Beside => _mode == PanelMode.Full ? Hers.Overflow : _chest!;

    private static InventorySystem Hers => SystemLocator.InventorySystem;

    /// <summary>Opens a chest beside her bag.</summary>
    public static void Open(Inventory chest)
    {
        UISystem.Panels.Push<InventoryPanel>(panel => panel.Set(chest));
        GLOBAL.SoundLibrary.openInventory.PlaySound();
    }

    /// <summary>Shows this beside her bag, as soon as everything has found room in that.</summary>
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
        bool isFull = _mode == PanelMode.Full;
        if (Hers.Overflow.IsEmpty == isFull || (isFull && _other!.Places < Hers.Overflow.Slots.Count)) Arrange();
        if (_mode == PanelMode.Full) _other!.Shorten();
    }

    private void Back() => UISystem.Panels.Pop();

    private void Arrange()
    {
        _split.Close();
        _mode = !Hers.Overflow.IsEmpty ? PanelMode.Full : _chest is null ? PanelMode.Bag : PanelMode.Floating;
        _bag.Set(Hers.BagSlots, _mode);
        _bag.X = _mode == PanelMode.Bag ? MiddleX : LeftX;
        if (_other is not null)
        {
            _other.Unset();
            _windows.Remove(_other);
        }
        _other = _mode switch
        {
            PanelMode.Full => OtherWindow.OfOverflow(_kit, Hers.Overflow, NewOtherView, ConfirmDeleteFullItem, Back),
            PanelMode.Floating => new OtherWindow(_kit, _chest!, NewOtherView, Back),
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
        var view = new ItemSlotView(_kit) { Name = name };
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

    /// <summary>She has let go of it beside the places of a window: that is as good as a tap.</summary>
    private static bool Bring(ItemSlotView view, Inventory target)
    {
        if (view.Slot!.Inventory == target) return false;

        Move(view, target);
        return true;
    }

    /// <summary>What has no room there stays where it is.</summary>
    private static void Move(ItemSlotView view, Inventory target)
    {
        IItem first = view.Slot!.Items[^1]; // the newest goes first, and something else may take its place at once
        target.MoveFrom(view.Slot);
        if (!view.Slot.Items.Contains(first)) return;

        GLOBAL.SoundLibrary.full.PlaySound();
        view.Shake();
    }

    /// <summary>Shows her what she is about to lose.</summary>
    private void ConfirmDeleteFullItem()
    {
        ItemSlot[] lost = [.. from slot in Hers.Overflow.Slots where slot.Count > 0 && !slot.Items[0].IsDear select Picture(slot)];
        var things = new Grid { Columns = Math.Clamp(lost.Length, 1, 5), Spacing = 16, Children = lost };
        // Whoever has left much for later scrolls: the answers have to stay in the window.
        Element subject = lost.Length <= 20 ? things : new ScrollArea { Width = 720, Height = 640, Padding = 8, Children = [things] };
        UISystem.GetPopUp<PopUpQuestion>().Set(
            BagTexts.SureToLoseAll, yes: DeleteAllFullItem, no: null, close: null, subject, yesIcon: "trash", isRisky: true);
    }

    private GetItemView Picture(InventorySlot slot) => new(_kit, slot.Icon!, slot.Count, slot.Quality);

    /// <summary>What is dear to her stays, and is shown again next time.</summary>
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
    /// <summary>Her bag alone.</summary>
    Bag,

    /// <summary>Something has not found room in it.</summary>
    Full,

    /// <summary>A chest stands open beside it.</summary>
    Floating,
}
