/*
 * Lets the player choose how many items of one bag stack to sell and hands that choice to a
 * callback. The card is built once and then filled by Show, which must run before its buttons are
 * used, because they act on the current Sale. Plus and minus change the quantity in that Sale, and
 * Refresh then derives the texts, the price and the button states from it.
 */
using System.Numerics;
using audio;
using core;
using economy;
using item;
using player;
using userInterface;

namespace screens;

/// <summary>A stack in the player's bag, with buttons to sell all or some of it.</summary>
internal sealed class SaleCard : Image
{
    public const float FixedWidth = 968, FixedHeight = 132;

    // Shrinks the buttons for the quantity from 104 to 96 units.
    private const float StepButtonScale = 96 / 104f;

    private readonly ReadOnlyItemSlot _itemSlot;
    private readonly Label _name;
    private readonly Label _partLabel;
    private readonly FurnitureUseIcon _useIcon;
    private readonly Label _quantityLabel;
    private readonly HoldingButton _minusButton;
    private readonly HoldingButton _plusButton;
    private readonly TextButton _sellButton;
    /// <summary>
    /// Null until the first Show. The quantity is kept in this object and not in the card, so
    /// showing the same Sale again brings back the chosen quantity.
    /// </summary>
    private Sale _sale = null!;

    public SaleCard(UITheme theme, Action<Sale> sell) : base(theme.Picture("card"))
    {
        _itemSlot = new ReadOnlyItemSlot(theme, size: 112) { X = 10, Y = 10 };
        TextStyle name = theme.Style("answer") with { Size = 28 };
        _name = new Label("", name) { X = 142, Y = 26, MaxWidth = 304 };
        _partLabel = new Label("", theme.Style("small") with { Size = 28, Color = theme.Color("second") }) { X = 142, Y = 69 };
        _useIcon = new FurnitureUseIcon(theme) { X = 370, Y = 64 };
        _minusButton = CreateStepButton(theme, "minus", x: 454, step: -1);
        _quantityLabel = new Label("", theme.Style("button")) { Width = 72, X = 546, Y = 44, TextAlign = TextAlign.Center };
        _plusButton = CreateStepButton(theme, "plus", x: 614, step: 1);
        // The lambda reads the field at the click, so it passes on the Sale that was shown last.
        _sellButton = CreateSellButton(theme, () => sell(_sale));
        Children = [_itemSlot, _name, _partLabel, _useIcon, _minusButton, _quantityLabel, _plusButton, _sellButton];
    }

    public void Show(Sale sale)
    {
        _sale = sale;
        _itemSlot.Show(sale.Slot.Icon, 0, (int)sale.Slot.Quality);
        // Reads the first item, so the stack must not be empty. SaleList leaves out slots with a
        // count of 0.
        ItemData itemData = sale.Slot.Items[0].Data;
        _name.Text = itemData.Name;
        _useIcon.Show(itemData);
        Refresh();
    }

    private HoldingButton CreateStepButton(UITheme theme, string icon, float x, int step)
    {
        var button = new HoldingButton(theme, icon)
        {
            Name = icon,
            X = x,
            Y = 18,
            Scale = new Vector2(StepButtonScale),
            Pivot = Anchor.TopLeft,
        };
        button.OnHolding += () => ChangeQuantity(step);
        return button;
    }

    private static TextButton CreateSellButton(UITheme theme, Action sell) => new(theme, "")
    {
        Name = "sellButton",
        X = 726,
        Y = 18,
        Width = 228,
        Height = 100,
        Padding = new Edges(12, 0, 12, 12),
        Style = theme.Style("answer"),
        LongStyle = theme.Style("answer") with { Size = 28 },
        Clicked = sell,
    };

    /// <summary>
    /// Needs a stack of at least one item, since Math.Clamp throws if the maximum is below the
    /// minimum. With 5 of 5 chosen, a step of 1 gives 6, is clamped to 5, and ends without a sound.
    /// </summary>
    private void ChangeQuantity(int step)
    {
        int quantity = Math.Clamp(_sale.Quantity + step, 1, _sale.Slot.Count);
        if (quantity == _sale.Quantity) return;

        _sale.Quantity = quantity;
        // Must come before the sound, which is picked by the button states set here. Going from 2
        // to 3 in a stack of 3 disables plus, so the sound is full, not add.
        Refresh();
        PlayStepSound(isIncrease: step > 0);
    }

    /// <summary>Plays the sound of a changed quantity, with another one at the limits.</summary>
    private void PlayStepSound(bool isIncrease)
    {
        SoundLibrary sounds = GLOBAL.SoundLibrary;
        if (isIncrease) (_plusButton.IsEnabled ? sounds.add : sounds.full).PlaySound();
        else (_minusButton.IsEnabled ? sounds.sub : sounds.depleted).PlaySound();
    }

    private void Refresh()
    {
        int quantity = _sale.Quantity, total = _sale.Slot.Count;
        _partLabel.Text = ShopTexts.PartOfStack.GetText($"{quantity}", $"{total}");
        _quantityLabel.Text = $"{quantity}";
        string price = UITheme.FormatNumber(_sale.Slot.GetSellPrice(quantity));
        _sellButton.Text = ShopTexts.SellFor.GetText($"{Currency.Money.CurrencySpriteTag()} {price}");
        // A stack of one item disables both buttons.
        _minusButton.IsEnabled = quantity > 1;
        _plusButton.IsEnabled = quantity < total;
    }
}

/// <summary>How many items of a stack to sell.</summary>
internal sealed class Sale(InventorySlot slot)
{
    public InventorySlot Slot => slot;
    public int Quantity { get; set; } = 1;
}
