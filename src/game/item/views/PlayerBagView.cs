using actor;
using core;
using economy;
using environment;
using player;
using userInterface;

namespace item;

/// <summary>
/// The HUD's item bar: the first five slots of the player's bag, and the button that opens the bag. While an item is dragged,
/// drop targets for selling and discarding appear above the bar. At its sides they could cover a door.
/// </summary>
public sealed class PlayerBagView : Element
{
    /// <summary>Size in canvas units, including the bag button.</summary>
    public const float FixedWidth = 982, FixedHeight = 168;

    public const int SlotCount = 5;

    private const string ElementName = "itemBar";

    // Extends the hit area below the bar, past the edge of the screen.
    private const float ReachBelow = 48;

    // Puts the item count into the upper corner, since the lower ones are mostly off the screen.
    private const float CountY = -10;

    private const float DropAreaWidth = 308, DropAreaHeight = 128, DropAreaY = -DropAreaHeight - 16;

    private readonly ItemSlotView[] _views;
    private readonly DropButton _sellDropArea;
    private readonly DropButton _deleteDropArea;
    private readonly IconButton _bagButton;
    private Action? _tutorialAction;

    public PlayerBagView(UITheme theme)
    {
        _bagButton = NewBagButton(theme);
        _views = [.. Enumerable.Range(0, SlotCount).Select(i => NewView(theme, $"bag{i + 1}"))];
        _sellDropArea = NewDropArea(theme, "sell", "coin", x: 0, Sell);
        _deleteDropArea = NewDropArea(theme, "throwAway", "trash", x: FixedWidth - DropAreaWidth, ItemDisposal.ThrowAwayOrAsk);
        Name = ElementName;
        Anchor = Anchor.Bottom;
        Width = FixedWidth;
        Height = FixedHeight;
        Children = [new Tray(theme, _views) { X = 70, Width = 912 }, _bagButton, _sellDropArea, _deleteDropArea];
    }

    public IReadOnlyList<ItemSlotView> Slots => _views;

    /// <summary>
    /// Whether an item is used at the current location, such as a seed in a garden. While it is dragged, there are no drop
    /// targets that could be hit on the way.
    /// </summary>
    public Predicate<ItemData>? IsUsedHere { get; set; }

    /// <summary>Text for a tapped tool that has nothing to do at the current location.</summary>
    public Func<ToolData, string>? UnusableReason { get; set; }

    /// <summary>The item bar on the screen, or null.</summary>
    public static PlayerBagView? OnScreen => Stage.Current.Canvases.Find(ElementName) as PlayerBagView;

    /// <summary>Whether the player drags an item that is used at the current location, and needs a free view of it.</summary>
    public bool IsDraggingUsableItem { get; private set; }

    /// <summary>
    /// Whether the player character is busy with gardening tasks. The bar then stays visible while walking from bed to bed.
    /// </summary>
    public bool IsPlayerGardening { get; set; }

    /// <summary>Whether the selling tutorial is active.</summary>
    public bool IsSellingTutorial => _tutorialAction is not null;

    /// <summary>Whether the drop target for selling is visible: during a drag, or in the selling tutorial.</summary>
    public bool IsSellAreaVisible => _sellDropArea.IsVisible;

    /// <summary>Tutorial mode for using items: the bag can't be opened, and nothing can be sold or discarded.</summary>
    public bool IsUsageTutorial
    {
        get;
        set
        {
            field = value;
            _bagButton.IsVisible = !value;
        }
    }

    /// <summary>Shows these slots until <see cref="Unset"/>.</summary>
    public void Set(IReadOnlyList<InventorySlot> slots)
    {
        Unset();
        for (int i = 0; i < SlotCount && i < slots.Count; i++) _views[i].Set(slots[i]);
    }

    public void Unset() => Array.ForEach(_views, static view => view.Unset());

    /// <summary>Puts a ring around the slot that a tap has selected. Call every frame.</summary>
    public void MarkSelected()
    {
        bool wasSelected = Array.Exists(_views, static view => view.IsHighlighted);
        Array.ForEach(_views, static view => view.IsHighlighted = view.IsSelected());
        if (wasSelected && Stage.Current.Input.Dragged is null) EndDrag(); // resets the price
    }

    /// <summary>
    /// Starts the selling tutorial: the drop target for selling stays visible until an item has been sold, and nothing can be
    /// discarded. Null ends it.
    /// </summary>
    public void SetTutorial(Action? onSold)
    {
        _tutorialAction = onSold;
        EndDrag();
    }

    private static void ShowText(string text) => GLOBAL.Player.ShowFloatingText(text, isStillRelevant: GLOBAL.WhileInThisPlace());

    private static IconButton NewBagButton(UITheme theme) => new(theme, "bag", "button-round")
    {
        Name = "openBag",
        Y = 4,
        HitAreaBelow = ReachBelow,
        Sound = ButtonSound.OpenInventory,
        Type = ButtonType.Push,
        TargetType = typeof(InventoryPanel),
    };

    private static DropButton NewDropArea(UITheme theme, string name, string icon, float x, Action<InventorySlot, int> dropAction) =>
        new(theme, icon, dropAction) { Name = name, X = x, Y = DropAreaY, Width = DropAreaWidth, Height = DropAreaHeight };

    private ItemSlotView NewView(UITheme theme, string name)
    {
        var view = new ItemSlotView(theme) { Name = name, CountY = CountY, HitAreaBelow = ReachBelow };
        view.Clicked = () => Select(view);
        view.OnBeginDragEvent += ShowDropAreas;
        view.OnEndDragEvent += OnEndDrag;
        return view;
    }

    /// <summary>
    /// Selects the tapped item, so that the next tap drops it on its target; not a tool that has nothing to do here. A second tap
    /// on the item puts it back. Shows no drop targets, which could catch the tap on the target.
    /// </summary>
    private void Select(ItemSlotView view)
    {
        if (view.Item is ToolItem tool && UnusableReason is { } getReason)
        {
            ShowText(GetUsageHint(view) ?? getReason(tool.toolData));
            return;
        }
        Input input = Stage.Current.Input;
        bool wasSelected = input.Dragged == view; // during a tap, this is still the item selected before it
        if (wasSelected && !input.IsDoubleClick) return;

        input.SelectedItem = view;
        if (IsSellingTutorial) _sellDropArea.OfferToSell(view);
        GLOBAL.Player.ShowPrompt(GetUsageHint(view) ?? BagTexts.TapTarget.GetText(view.Item!.Data.Name), view.IsSelected);
    }

    private void OnEndDrag(ItemSlotView view)
    {
        EndDrag();
        if (!view.WasDropAccepted && GetUsageHint(view) is { } hint) ShowText(hint);
    }

    /// <summary>
    /// Hint where an item can be used. Null if it can be used here, or isn't tied to a location. A fishing rod always has a hint.
    /// </summary>
    private string? GetUsageHint(ItemSlotView view) => view.Item?.Data switch
    {
        ToolData { toolType: ToolType.Fisher } => BagTexts.UseAtWater,
        { } itemData when CanUseHere(itemData) => null,
        { type: ItemType.Tool or ItemType.Bibit } => BagTexts.UseInGarden,
        { type: ItemType.GridObject } => BagTexts.UseInOwnHouse,
        _ => null,
    };

    private bool CanUseHere(ItemData itemData) => IsUsedHere?.Invoke(itemData) == true;

    private void ShowDropAreas(ItemSlotView view)
    {
        IsDraggingUsableItem = CanUseHere(view.Item!.Data);
        if (IsDraggingUsableItem) return;

        if (!IsUsageTutorial) _sellDropArea.OfferToSell(view);
        if (!IsUsageTutorial && _tutorialAction is null) _deleteDropArea.OfferToThrowAway(view);
        if (view.Item is IConsumable { IsEdible: true })
        {
            GLOBAL.Player.ShowFloatingText(BagTexts.DropToEat, isStillRelevant: static () => Stage.Current.Input.IsPressed);
        }
    }

    private void EndDrag()
    {
        IsDraggingUsableItem = _sellDropArea.IsVisible = _deleteDropArea.IsVisible = false;
        if (_tutorialAction is not null) _sellDropArea.Offer(BagTexts.SellLabel, isAccepted: true);
    }

    private void Sell(InventorySlot slot, int count) => ItemDisposal.SellOrAsk(slot, count, coins =>
    {
        ShowText(Currency.Money.CurrencySpriteTag() + BagTexts.CoinsEarned.GetText(UITheme.FormatNumber(coins)));
        Action? onSold = _tutorialAction;
        SetTutorial(null);
        onSold?.Invoke();
    });
}
