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
    private const int SlotCount = 15, Columns = 5;
    private const float RowStep = 144, Spacing = 16;
    private const float HintHeight = 88;
    private const float DropX = -16, DropY = 460, DropWidth = 245, DropHeight = 264;

    private readonly ItemSlotView[] _views;
    private readonly Image _hint;
    private readonly Label _hintLabel;
    private readonly ItemCard _card;
    private readonly PanelDropArea _sellArea;
    private readonly PanelDropArea _deleteArea;
    private readonly PanelDropArea _eatArea;
    private readonly CloseButton _close;
    private PanelMode _mode;

    public BagPanel(UITheme theme, Func<string, ItemSlotView> newView, Action close) : base(theme, "", "bag")
    {
        _views = [.. Enumerable.Range(1, SlotCount).Select(i => newView($"slot{i}"))];
        _hintLabel = new Label("", theme.Style("small") with { Size = 28 });
        _hint = new Image(theme.Picture("chip"))
        {
            Anchor = Anchor.Top,
            Height = HintHeight,
            Padding = theme.GetPadding("chip"),
            Align = Anchor.Center,
            IsTouchable = false,
            Children = [theme.CreateIconOn("chip", "lock"), _hintLabel],
        };
        _card = new ItemCard(theme, Eat, Sell, onSlotEmptied: Reset) { X = -8, Y = 440 };
        // In the same order as the buttons on the card, which is shown in front of these areas.
        _eatArea = NewDropArea(theme, 0, "eat", "energy", BagTexts.Eat, static (slot, _) => Eat(slot));
        _sellArea = NewDropArea(theme, 1, "sell", "coin", BagTexts.SellLabel, Sell);
        _deleteArea = NewDropArea(theme, 2, "throwAway", "trash", BagTexts.ThrowAway, ItemDisposal.ThrowAwayOrAsk);
        _close = new CloseButton(theme, close) { Name = "close", Sound = ButtonSound.CloseInventory };
        Children =
        [
            new Grid { X = 24, Columns = Columns, Spacing = Spacing, Children = _views },
            _hint, _eatArea, _sellArea, _deleteArea, _card, _close,
        ];
    }

    /// <summary>The slot whose details are shown, or null. The next tap may move its items.</summary>
    public ItemSlotView? DescribedSlot => Array.Find(_views, static view => view is { IsHighlighted: true, IsSplit: false });

    /// <summary>
    /// Whether a cutscene plays and may still need the items: they can't be eaten, sold or discarded. Only applies to the bag alone.
    /// Beside the overflow, the player has to make room.
    /// </summary>
    private bool IsDisposalLocked => GLOBAL.IsScenePlaying && _mode == PanelMode.Bag;

    /// <summary>Shows these slots until <see cref="Unset"/>.</summary>
    public void Show(IReadOnlyList<InventorySlot> slots, PanelMode mode)
    {
        _mode = mode;
        UpdateTitle();
        _close.IsVisible = mode == PanelMode.Bag;
        for (int i = 0; i < SlotCount; i++)
        {
            _views[i].IsVisible = i < slots.Count;
            if (i < slots.Count) _views[i].Set(slots[i]);
        }
        UpdateHint(slots);
        Reset();
    }

    /// <summary>Updates the title, which says whether the bag is full while items wait in the overflow.</summary>
    public void UpdateTitle()
    {
        bool mustMakeRoom = _mode == PanelMode.Full && SystemLocator.InventorySystem.Bag.IsFull;
        Title = mustMakeRoom ? BagTexts.FullBagTitle : BagTexts.BagTitle.GetText(GLOBAL.Player.Name);
    }

    public void Unset()
    {
        _card.Hide();
        Array.ForEach(_views, static view => view.Unset());
    }

    /// <summary>Shows the details of an item, or hides them if they are shown already.</summary>
    public void ToggleDetails(ItemSlotView view)
    {
        bool wasShown = view.IsHighlighted;
        if (wasShown && Stage.Current.Input.IsDoubleClick) return;

        Reset();
        if (wasShown) return;

        view.IsHighlighted = true;
        _card.Show(view, hasButtons: !IsDisposalLocked);
        _sellArea.IsVisible = _deleteArea.IsVisible = _eatArea.IsVisible = false;
    }

    /// <summary>Updates the drop targets for the item that is being dragged, from this window or the other one.</summary>
    public void UpdateDropAreas(ISlotHolder holder)
    {
        Reset();
        if (IsDisposalLocked) return;

        _sellArea.OfferToSell(holder);
        _deleteArea.OfferToThrowAway(holder);
        bool isEdible = holder.Item is IConsumable { IsEdible: true };
        _eatArea.Offer(isEdible ? BagTexts.Eat : BagTexts.NotEdible, isEdible);
    }

    /// <summary>Hides the details, and resets the drop targets.</summary>
    public void Reset()
    {
        Array.ForEach(_views, static view => view.IsHighlighted = view.IsSplit);
        _card.Hide();
        _sellArea.Reset();
        _deleteArea.Reset();
        _eatArea.Reset();
        _eatArea.IsVisible = _sellArea.IsVisible = _deleteArea.IsVisible = true;
        if (!IsDisposalLocked) return;

        _eatArea.Lock();
        _sellArea.Lock();
        _deleteArea.Lock();
    }

    private static PanelDropArea NewDropArea(
        UITheme theme, int column, string name, string icon, string text, Action<InventorySlot, int> dropAction) =>
        new(theme, icon, text, dropAction)
        {
            Name = name,
            X = DropX + column * (DropWidth + Spacing),
            Y = DropY,
            Width = DropWidth,
            Height = DropHeight,
        };

    private static void Sell(InventorySlot slot, int count) => ItemDisposal.SellOrAsk(
        slot, count, static coins => ShowFeedback(BagTexts.CoinsEarned.GetText(UITheme.FormatNumber(coins)), "coin"));

    /// <summary>Eats an item. The result is shown as a notification, since the panel covers the player character.</summary>
    private static void Eat(InventorySlot slot) => ItemDisposal.EatOrAsk(
        slot.Items[^1], static gain => ShowFeedback(gain > 0 ? BagTexts.EnergyGained.GetText($"{gain}") : BagTexts.EnergyFull, "energy"));

    /// <summary>Whether a shop sells a larger bag today. The largest is sold only to close friends.</summary>
    private static bool IsLargerBagForSale(int slotCount) => Stage.Current.Content.All<Shop>()
        .Where(static shop => shop.entries.Any(static entry => entry.items.Any(static itemData => itemData is ScriptedItem)))
        .SelectMany(static shop => SystemLocator.EconomySystem.GetOffer(shop).Items)
        .Any(itemData => itemData is ScriptedItem bag && bag.slotCapacity > slotCount);

    private static void ShowFeedback(string text, string icon) =>
        SystemLocator.UISystem.ShowFeedback(text, Stage.Current.Theme.Icon(icon).Picture);

    /// <summary>Shows a hint in place of the locked slots, unless one of them holds an item.</summary>
    private void UpdateHint(IReadOnlyList<InventorySlot> slots)
    {
        int unlockedCount = slots.Count(static slot => !slot.Locked);
        _hint.IsVisible = unlockedCount < slots.Count && !slots.Any(static slot => slot is { Locked: true, Count: > 0 });
        int unlockedRows = unlockedCount / Columns, rows = slots.Count / Columns;
        float lockedCenter = (unlockedRows + rows) * RowStep / 2 - Spacing / 2;
        _hint.Y = lockedCenter - HintHeight / 2;
        if (_hint.IsVisible) _hintLabel.Text = IsLargerBagForSale(unlockedCount) ? BagTexts.LargerBagInShop : BagTexts.LargerBagForFriends;
        for (int i = 0; i < slots.Count; i++) _views[i].Opacity = _hint.IsVisible && slots[i].Locked ? 0 : 1;
    }
}
