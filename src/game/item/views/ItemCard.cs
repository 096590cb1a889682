using userInterface;

namespace item;

/// <summary>Details of the selected item, with buttons to eat, sell or discard it.</summary>
internal sealed class ItemCard : Card
{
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

    /// <param name="theme">The UI theme.</param>
    /// <param name="eat">Eats an item of the slot.</param>
    /// <param name="sell">Sells items of the slot.</param>
    /// <param name="onSlotEmptied">Called when the slot is empty. It may be refilled at once.</param>
    public ItemCard(UITheme theme, Action<InventorySlot> eat, Action<InventorySlot, int> sell, Action onSlotEmptied) : base(theme)
    {
        (_theme, _onSlotEmptied) = (theme, onSlotEmptied);
        _name = new Label("", theme.Text("name")) { Name = "itemName" };
        _description = new Label("", theme.Text("small")) { X = 136, Y = 54, Width = 560, MaxLines = 2 };
        _eat = new TextButton(theme, BagTexts.Eat, isMain: true) { Name = "eatButton", Width = 208, Clicked = () => eat(_slot!) };
        _sell = new DropButton(theme, "coin", sell) { Name = "sellButton", X = 220, Width = 252 };
        _throwAway = new DropButton(theme, "trash", ItemDisposal.AskToThrowAway) { Name = "throwAwayButton", X = 484, Width = 236 };
        foreach (Element button in (Element[])[_eat, _sell, _throwAway]) (button.Y, button.Height) = (136, 108);
        Width = 768;
        Height = 284;
        IsVisible = false;
        Children =
        [
            _icon, new Row { X = 136, Y = -8, Spacing = 16, Align = Anchor.Left, Children = [_name, _star] }, _description,
            _eat, _sell, _throwAway,
        ];
    }

    /// <summary>Whether to show the buttons. False while a cutscene may still need the item.</summary>
    public bool HasButtons { private get; set; }

    public void Set(ISlotHolder holder)
    {
        Unset();
        (_holder, _slot) = (holder, holder.Slot!);
        _slot.Changed += Refresh;
        Refresh(_slot);
    }

    public void Unset()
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
        (_icon.Source, _name.Text, _description.Text) = (data.icon, data.Name, data.Description);
        _star.Source = slot.Quality > ItemQuality.Biasa ? _theme.Picture($"badge-quality-{(int)slot.Quality}") : null;
        _star.IsVisible = _star.Source is not null;
        _eat.IsVisible = HasButtons && slot.Items[0] is IConsumable { IsEdible: true };
        _sell.IsVisible = _throwAway.IsVisible = false;
        if (!HasButtons) return;

        _sell.OfferToSell(_holder!);
        _throwAway.OfferToThrowAway(_holder!);
        foreach (DropButton button in (DropButton[])[_sell, _throwAway]) button.IsVisible = button.AcceptsDrop;
    }
}
