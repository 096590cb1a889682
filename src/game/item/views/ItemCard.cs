using userInterface;

namespace item;

/// <summary>Details of the selected item, with buttons to eat, sell or discard it.</summary>
internal sealed class ItemCard : Card
{
    private const float ButtonY = 136, ButtonHeight = 108;

    private readonly UITheme _theme;
    private readonly Image _icon = new() { X = 4, Y = -8, Width = 112, Height = 112 };
    private readonly Image _star = new() { Width = 40, Height = 40 };
    private readonly Label _name;
    private readonly Label _description;
    private readonly TextButton _eat;
    private readonly DropButton _sell;
    private readonly DropButton _throwAway;
    private readonly Action _onSlotEmptied;
    private ISlotHolder? _holder;
    private InventorySlot? _slot;
    private bool _hasButtons;

    /// <param name="theme">The UI theme.</param>
    /// <param name="eat">Eats an item of the slot.</param>
    /// <param name="sell">Sells items of the slot.</param>
    /// <param name="onSlotEmptied">Called when the last item has left the slot, even if other items take its place at once.</param>
    public ItemCard(UITheme theme, Action<InventorySlot> eat, Action<InventorySlot, int> sell, Action onSlotEmptied) : base(theme)
    {
        _theme = theme;
        _onSlotEmptied = onSlotEmptied;
        _name = new Label("", theme.Style("name")) { Name = "itemName" };
        _description = new Label("", theme.Style("small")) { X = 136, Y = 54, Width = 560, MaxLines = 2 };
        _eat = new TextButton(theme, BagTexts.Eat, isMain: true)
        {
            Name = "eatButton",
            Y = ButtonY,
            Width = 208,
            Height = ButtonHeight,
            Clicked = () => eat(_slot!),
        };
        _sell = new DropButton(theme, "coin", sell)
        {
            Name = "sellButton",
            X = 220,
            Y = ButtonY,
            Width = 252,
            Height = ButtonHeight,
        };
        _throwAway = new DropButton(theme, "trash", ItemDisposal.AskToThrowAway)
        {
            Name = "throwAwayButton",
            X = 484,
            Y = ButtonY,
            Width = 236,
            Height = ButtonHeight,
        };
        Width = 768;
        Height = 284;
        IsVisible = false;
        var title = new Row { X = 136, Y = -8, Spacing = 16, Align = Anchor.Left, Children = [_name, _star] };
        Children = [_icon, title, _description, _eat, _sell, _throwAway];
    }

    /// <summary>Shows the details of the items in a slot until <see cref="Hide"/>.</summary>
    /// <param name="holder">Widget of the slot.</param>
    /// <param name="hasButtons">False while a cutscene may still need the items.</param>
    public void Show(ISlotHolder holder, bool hasButtons)
    {
        Hide();
        _hasButtons = hasButtons;
        _holder = holder;
        _slot = holder.Slot!;
        _slot.Changed += Refresh;
        Refresh(_slot);
    }

    public void Hide()
    {
        _slot?.Changed -= Refresh;
        _slot = null;
        IsVisible = false;
    }

    private void Refresh(InventorySlot slot)
    {
        if (slot.Count == 0)
        {
            _onSlotEmptied();
            return;
        }
        IsVisible = true;
        ItemData data = slot.Items[0].Data;
        _icon.Source = data.icon;
        _name.Text = data.Name;
        _description.Text = data.Description;
        _star.IsVisible = slot.Quality > ItemQuality.Biasa;
        if (_star.IsVisible) _star.Source = _theme.Picture($"badge-quality-{(int)slot.Quality}");
        UpdateButtons(slot.Items[0]);
    }

    private void UpdateButtons(IItem item)
    {
        _eat.IsVisible = _hasButtons && item is IConsumable { IsEdible: true };
        _sell.OfferToSell(_holder!);
        _sell.IsVisible = _hasButtons && _sell.AcceptsDrop;
        _throwAway.OfferToThrowAway(_holder!);
        _throwAway.IsVisible = _hasButtons && _throwAway.AcceptsDrop;
    }
}
