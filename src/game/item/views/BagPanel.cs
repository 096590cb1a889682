using actor;
using core;
using economy;
using userInterface;

namespace item;

/// <summary>
/// The bag in the inventory panel: its slots, the details of the selected item, and drop targets for selling, discarding and
/// eating.
/// </summary>
internal sealed class BagPanel : ItemPanel
{
    private const int Places = 15, Columns = 5;
    private const float Step = 144, Spacing = 16;
    private const float HintHeight = 88;
    private const float DropX = -16, DropY = 460, DropWidth = 245, DropHeight = 264;

    private readonly ItemSlotView[] _views;
    private readonly Image _hint;
    private readonly Label _hintWords;
    private readonly ItemCard _card;
    private readonly DropPlace _sellArea;
    private readonly DropPlace _deleteArea;
    private readonly DropPlace _eatArea;
    private readonly CloseButton _close;
    private PanelMode _mode;

    public BagPanel(UITheme theme, Func<string, ItemSlotView> newView, Action close) : base(theme, "", "bag")
    {
        _views = [.. Enumerable.Range(1, Places).Select(i => newView($"slot{i}"))];
        _hintWords = new Label("", theme.Text("small") with { Size = 28 });
        _hint = new Image(theme.Picture("chip"))
        {
            Anchor = Anchor.Top,
            Height = HintHeight,
            Padding = theme.Inside("chip"),
            Align = Anchor.Middle,
            IsTouchable = false,
            Children = [theme.IconOn("chip", "lock"), _hintWords],
        };
        _card = new ItemCard(theme, Eat, Sell, usedUp: Rest) { X = -8, Y = 440 };
        // In the same order as the buttons on the card, which is shown in front of these areas.
        _eatArea = NewPlace(theme, 0, "eat", "energy", BagTexts.Eat, static (slot, _) => Eat(slot));
        _sellArea = NewPlace(theme, 1, "sell", "coin", BagTexts.JustSell, Sell);
        _deleteArea = NewPlace(theme, 2, "throwAway", "trash", BagTexts.ThrowAway, ItemDisposal.ThrowAwayOrAsk);
        _close = new CloseButton(theme, close) { Name = "close", Sound = ButtonSound.CloseInventory };
        Children =
        [
            new Grid { X = 24, Columns = Columns, Spacing = Spacing, Children = _views },
            _hint, _eatArea, _sellArea, _deleteArea, _card, _close,
        ];
    }

    /// <summary>The slot whose details are shown, or null. The next tap may move its items.</summary>
    public ItemSlotView? Described => Array.Find(_views, static view => view is { IsChosen: true, IsDivided: false });

    /// <summary>
    /// Whether a cutscene plays and may still need the items: they can't be sold or discarded. Doesn't apply to a full bag, where
    /// the player has to make room.
    /// </summary>
    private bool IsLesson => GLOBAL.IsScenePlaying && _mode == PanelMode.Bag;

    public void Set(IReadOnlyList<InventorySlot> slots, PanelMode mode)
    {
        _mode = mode;
        Entitle();
        _close.IsVisible = mode == PanelMode.Bag;
        for (int i = 0; i < Places; i++)
        {
            _views[i].IsVisible = i < slots.Count;
            if (i < slots.Count) _views[i].Set(slots[i]);
        }
        PlaceHint(slots);
        Rest();
    }

    /// <summary>Updates the title, which says whether the bag is full while items wait in the overflow.</summary>
    public void Entitle()
    {
        bool isFull = _mode == PanelMode.Full && SystemLocator.InventorySystem.Bag.IsFull;
        Title = isFull ? BagTexts.BagIsFull : BagTexts.HerBag.GetText(GLOBAL.Player.Name);
    }

    public void Unset()
    {
        _card.Unset();
        Array.ForEach(_views, static view => view.Unset());
    }

    /// <summary>Shows the details of an item, or hides them if they are shown already.</summary>
    public void Describe(ItemSlotView view)
    {
        bool isRead = view.IsChosen;
        if (isRead && Stage.Current.Input.IsDoubleClick) return;

        Rest();
        if (isRead) return;

        view.IsChosen = true;
        _card.IsForUse = !IsLesson;
        _card.Set(view);
        _sellArea.IsVisible = _deleteArea.IsVisible = _eatArea.IsVisible = false;
    }

    /// <summary>Updates the drop targets for the item that is being dragged, from this window or the other one.</summary>
    public void OfferDropAreas(ISlotHolder things)
    {
        Rest();
        if (IsLesson) return;

        _sellArea.OfferToSell(things);
        _deleteArea.OfferToThrowAway(things);
        bool isMeal = things.Item is IConsumable { IsEdible: true };
        _eatArea.Offer(isMeal ? BagTexts.Eat : BagTexts.NoMeal, isMeal);
    }

    public void Rest()
    {
        Array.ForEach(_views, static view => view.IsChosen = view.IsDivided);
        _card.Unset();
        _sellArea.Rest();
        _deleteArea.Rest();
        _eatArea.Rest();
        _eatArea.IsVisible = _sellArea.IsVisible = _deleteArea.IsVisible = true;
        if (!IsLesson) return;

        _eatArea.Lock();
        _sellArea.Lock();
        _deleteArea.Lock();
    }

    private static DropPlace NewPlace(
        UITheme theme, int column, string name, string icon, string words, Action<InventorySlot, int> take) =>
        new(theme, icon, words, take)
        {
            Name = name,
            X = DropX + column * (DropWidth + Spacing),
            Y = DropY,
            Width = DropWidth,
            Height = DropHeight,
        };

    private static void Sell(InventorySlot slot, int count) =>
        ItemDisposal.SellOrAsk(slot, count, static coins => Tell(BagTexts.Earned.GetText(UITheme.Number(coins)), "coin"));

    /// <summary>Shows the result as a notification, since the panel covers the player character.</summary>
    private static void Eat(InventorySlot slot) => ItemDisposal.EatOrAsk(
        slot.Items[^1], static gain => Tell(gain > 0 ? BagTexts.Strength.GetText($"{gain}") : BagTexts.Full, "energy"));

    /// <summary>Whether a shop sells a larger bag today. The largest is sold only to close friends.</summary>
    private static bool SellsLargerThan(int slotCount) => Stage.Current.Content.All<Shop>()
        .Where(static shop => shop.entries.Any(static shelf => shelf.items.Any(static thing => thing is ScriptedItem)))
        .SelectMany(static shop => SystemLocator.EconomySystem.GetOffer(shop).Items)
        .Any(thing => thing is ScriptedItem bag && bag.slotCapacity > slotCount);

    private static void Tell(string news, string icon) => SystemLocator.UISystem.Answer(news, Stage.Current.Theme.Icon(icon).Picture);

    /// <summary>Shows a hint in place of the locked slots, unless one of them holds an item.</summary>
    private void PlaceHint(IReadOnlyList<InventorySlot> slots)
    {
        int open = slots.Count(static slot => !slot.Locked);
        _hint.IsVisible = open < slots.Count && !slots.Any(static slot => slot is { Locked: true, Count: > 0 });
        _hint.Y = (open / Columns + slots.Count / Columns) * Step / 2 - (Spacing + HintHeight) / 2;
        if (_hint.IsVisible) _hintWords.Text = SellsLargerThan(open) ? BagTexts.LargerBag : BagTexts.BagForFriends;
        for (int i = 0; i < slots.Count; i++) _views[i].Opacity = _hint.IsVisible && slots[i].Locked ? 0 : 1;
    }
}
