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

    public const int Places = 5;

    private const string Strip = "strip";

    // Extends the hit area below the bar, past the edge of the screen.
    private const float ReachBelow = 48;

    // Puts the item count into the upper corner, since the lower ones are mostly off the screen.
    private const float CountY = -10;

    private const float SignWidth = 308, SignHeight = 128, SignY = -SignHeight - 16;

    private readonly ItemSlotView[] _views;
    private readonly DropTag _sellDropArea;
    private readonly DropTag _deleteDropArea;
    private readonly IconButton _bag;
    private Action? _tutorialAction;

    public PlayerBagView(UITheme theme)
    {
        _bag = BagButton(theme);
        _views = [.. Enumerable.Range(0, Places).Select(i => NewView(theme, $"bag{i + 1}"))];
        _sellDropArea = DropArea(theme, "sell", "coin", x: 0, Sell);
        _deleteDropArea = DropArea(theme, "throwAway", "trash", x: FixedWidth - SignWidth, ItemDisposal.ThrowAwayOrAsk);
        Name = Strip;
        Anchor = Anchor.Bottom;
        Width = FixedWidth;
        Height = FixedHeight;
        Children = [new Tray(theme, _views) { X = 70, Width = 912 }, _bag, _sellDropArea, _deleteDropArea];
    }

    public IReadOnlyList<ItemSlotView> Slots => _views;

    /// <summary>
    /// Whether an item is used at the current location, such as a seed in a garden. While it is dragged, there are no drop
    /// targets that could be hit on the way.
    /// </summary>
    public Predicate<ItemData>? IsForPlace { get; set; }

    /// <summary>Text for a tapped tool that has nothing to do at the current location.</summary>
    public Func<ToolData, string>? UnusableReason { get; set; }

    /// <summary>The item bar on the screen, or null.</summary>
    public static PlayerBagView? OnScreen => Stage.Current.Canvases.Find(Strip) as PlayerBagView;

    /// <summary>Whether the player drags an item that is used at the current location, and needs a free view of it.</summary>
    public bool IsAiming { get; private set; }

    /// <summary>
    /// Whether the player character is busy with garden chores. The bar then stays visible while walking from bed to bed.
    /// </summary>
    public bool IsAtWork { get; set; }

    /// <summary>Whether the selling tutorial is active.</summary>
    public bool IsLesson => _tutorialAction is not null;

    /// <summary>Whether the drop target for selling is visible: during a drag, or in the selling tutorial.</summary>
    public bool IsInUse => _sellDropArea.IsVisible;

    /// <summary>Tutorial mode for using items: the bag can't be opened, and nothing can be sold or discarded.</summary>
    public bool IsForUse { get; set { field = value; _bag.IsVisible = !value; } }

    /// <summary>Shows these slots until <see cref="Unset"/>.</summary>
    public void Set(IReadOnlyList<InventorySlot> slots)
    {
        Unset();
        for (int i = 0; i < Places && i < slots.Count; i++) _views[i].Set(slots[i]);
    }

    public void Unset() => Array.ForEach(_views, static view => view.Unset());

    /// <summary>Puts a ring around the slot that a tap has selected. Call every frame.</summary>
    public void MarkSelected()
    {
        bool wasSelected = Array.Exists(_views, static view => view.IsChosen);
        Array.ForEach(_views, static view => view.IsChosen = view.IsSelected());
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

    private static void Say(string words) => GLOBAL.Player.ShowFloatingText(words, isStillNews: GLOBAL.CurrentScene.IsHere);

    private static IconButton BagButton(UITheme theme) => new(theme, "bag", "button-round")
    {
        Name = "openBag",
        Y = 4,
        ReachBelow = ReachBelow,
        Sound = ButtonSound.OpenInventory,
        Type = ButtonType.Push,
        TargetType = typeof(InventoryPanel),
    };

    private static DropTag DropArea(UITheme theme, string name, string icon, float x, Action<InventorySlot, int> take) =>
        new(theme, icon, take) { Name = name, X = x, Y = SignY, Width = SignWidth, Height = SignHeight };

    private ItemSlotView NewView(UITheme theme, string name)
    {
        var view = new ItemSlotView(theme) { Name = name, CountY = CountY, ReachBelow = ReachBelow };
        view.Clicked = () => Choose(view);
        view.OnBeginDragEvent += OfferDropAreas;
        view.OnEndDragEvent += OnEndDrag;
        return view;
    }

    /// <summary>
    /// Selects the tapped item, so that the next tap drops it on its target; not a tool that has nothing to do here. A second tap
    /// on the item puts it back. Shows no drop targets, which could catch the tap on the target.
    /// </summary>
    private void Choose(ItemSlotView view)
    {
        if (view.Item is ToolItem tool && UnusableReason is { } why)
        {
            Say(WhereToUse(view) ?? why(tool.toolData));
            return;
        }
        Input input = Stage.Current.Input;
        bool wasSelected = input.Dragged == view; // during a tap, this is still the item selected before it
        if (wasSelected && !input.IsDoubleClick) return;

        input.Chosen = view;
        if (IsLesson) _sellDropArea.OfferToSell(view);
        GLOBAL.Player.ShowPrompt(WhereToUse(view) ?? BagTexts.HowToUse.GetText(view.Item!.Data.Name), view.IsSelected);
    }

    private void OnEndDrag(ItemSlotView view)
    {
        EndDrag();
        if (!view.WasDropAccepted && WhereToUse(view) is { } words) Say(words);
    }

    /// <summary>Hint where an item can be used. Null if it can be used here, or isn't tied to a location.</summary>
    private string? WhereToUse(ItemSlotView view) => view.Item?.Data switch
    {
        ToolData { toolType: ToolType.Fisher } => BagTexts.ForWater,
        { } thing when IsFor(thing) => null,
        { type: ItemType.Tool or ItemType.Bibit } => BagTexts.ForGarden,
        { type: ItemType.GridObject } => BagTexts.ForHouse,
        _ => null,
    };

    private bool IsFor(ItemData thing) => IsForPlace?.Invoke(thing) == true;

    private void OfferDropAreas(ItemSlotView view)
    {
        IsAiming = IsFor(view.Item!.Data);
        if (IsAiming) return;

        if (!IsForUse) _sellDropArea.OfferToSell(view);
        if (!IsForUse && _tutorialAction is null) _deleteDropArea.OfferToThrowAway(view);
        if (view.Item is not IConsumable { IsEdible: true }) return;
        GLOBAL.Player.ShowFloatingText(BagTexts.ForMe, isStillNews: static () => Stage.Current.Input.IsPressed);
    }

    private void EndDrag()
    {
        IsAiming = _sellDropArea.IsVisible = _deleteDropArea.IsVisible = false;
        if (_tutorialAction is not null) _sellDropArea.Offer(BagTexts.JustSell, isWelcome: true);
    }

    private void Sell(InventorySlot slot, int count) => ItemDisposal.SellOrAsk(slot, count, coins =>
    {
        Say(Currency.Money.CurrencySpriteTag() + BagTexts.Earned.GetText(UITheme.Number(coins)));
        Action? sold = _tutorialAction;
        SetTutorial(null);
        sold?.Invoke();
    });
}
