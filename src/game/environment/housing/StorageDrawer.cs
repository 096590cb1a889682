using System.Numerics;
using core;
using item;
using userInterface;

namespace environment;

/// <summary>
/// Drawer with all items that can be placed in the house, from the bag and from the storage. It is hidden while the player holds
/// an item. A tap on its label lowers it, to show the part of the room behind it.
/// </summary>
internal sealed class StorageDrawer : Element
{
    private const float FixedWidth = 1680, FixedHeight = 390, LabelHeight = 84;
    private const float SlideSeconds = 0.2f;
    private const int Columns = 11, MinRows = 2;
    private const float SlotsX = 56, SlotsY = 106;

    // Space around the slots for rings and stars, which extend beyond them.
    private const float SlotMargin = 16;

    private readonly UITheme _theme;
    private readonly Grid _slotGrid = new() { Columns = Columns, Spacing = 16 };
    private readonly List<ItemSlotView> _views = [];
    private bool _isLowered;

    // Distance by which the drawer is moved down, at the end of its current movement.
    private float _goal = FixedHeight;

    public StorageDrawer(UITheme theme)
    {
        _theme = theme;
        Anchor = Anchor.Bottom;
        Width = FixedWidth;
        Height = FixedHeight;
        Shift = new Vector2(0, FixedHeight); // hidden until the first update
        ScrollArea slotList = NewSlotList();
        Children =
        [
            new Image(theme.Picture("drawer")) { Anchor = Anchor.Bottom, Width = Length.Fill, Height = 362 },
            slotList,
            new Scroller(theme, slotList) { X = 1636, Y = SlotsY, Width = 12, Height = 264 },
            NewLabelButton(),
        ];
    }

    /// <summary>Called when a stack is tapped.</summary>
    public Action<ItemSlotView>? Tapped { get; init; }

    /// <summary>Called when the player starts to drag an item out of the drawer.</summary>
    public Action<ItemSlotView>? DragStarted { get; init; }

    /// <summary>Called when that drag ends.</summary>
    public Action? DragEnded { get; init; }

    private static InventorySystem Inventories => SystemLocator.InventorySystem;

    /// <summary>Updates the slots from the bag and the storage.</summary>
    public void Refresh()
    {
        IEnumerable<InventorySlot> bagSlots = Inventories.Bag.Stacks.Where(static slot => slot.Items[0] is HouseItem);
        InventorySlot[] slots = [.. bagSlots, .. Inventories.Storage.Stacks];
        int rows = Math.Max(MinRows, (slots.Length + Columns - 1) / Columns);
        while (_views.Count < rows * Columns) _views.Add(_slotGrid.Add(NewView($"stored{_views.Count + 1}")));
        for (int i = 0; i < _views.Count; i++)
        {
            _views[i].IsVisible = i < rows * Columns;
            if (i < slots.Length) _views[i].Set(slots[i]);
            else _views[i].Unset();
        }
    }

    /// <summary>The first item of this kind in the drawer, or null.</summary>
    public HouseItem? Find(GridObjectData data) =>
        _views.Find(view => view.Item?.Data == data)?.Item as HouseItem;

    public void Unset() => _views.ForEach(static view => view.Unset());

    /// <summary>Shows or hides the drawer.</summary>
    /// <param name="isNeeded">False while the player holds an item.</param>
    public void Slide(bool isNeeded)
    {
        float shownOffset = _isLowered ? FixedHeight - LabelHeight : 0;
        float goal = isNeeded ? shownOffset : FixedHeight;
        if (goal == _goal) return;

        _goal = goal;
        TweenRunner tweens = _theme.Stage.Tweens;
        tweens.Stop(this);
        tweens.Run(Shift.Y, goal, SlideSeconds, offset => Shift = new Vector2(0, offset)).With(Ease.Out).Named(this);
    }

    private ScrollArea NewSlotList() => new()
    {
        X = SlotsX - SlotMargin,
        Y = SlotsY - SlotMargin,
        Padding = new Edges(SlotMargin, SlotMargin, SlotMargin, 0),
        Width = FixedWidth - 2 * (SlotsX - SlotMargin),
        Height = FixedHeight - SlotsY + SlotMargin,
        Children = [_slotGrid],
    };

    private UIButton NewLabelButton() => new()
    {
        Name = "drawer",
        Anchor = Anchor.Top,
        Height = LabelHeight,
        Look = _theme.Look("drawer-label"),
        Padding = _theme.GetPadding("drawer-label"),
        Sound = ButtonSound.Open,
        Clicked = ToggleLowered,
        Children = [new Label(HomeTexts.Storage, _theme.Style("button"))],
    };

    private void ToggleLowered()
    {
        _isLowered = !_isLowered;
        Slide(isNeeded: true);
    }

    private ItemSlotView NewView(string name)
    {
        var view = new ItemSlotView(_theme) { Name = name, ShowsDraggedPicture = false, Dropped = null };
        view.Clicked = () => Tapped?.Invoke(view);
        view.OnBeginDragEvent += draggedView => DragStarted?.Invoke(draggedView);
        view.OnEndDragEvent += _ => DragEnded?.Invoke();
        return view;
    }
}
