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

    private readonly ShownItem _place;
    private readonly Label _name;
    private readonly Label _some;
    private readonly UseSign _use;
    private readonly Label _number;
    private readonly HoldingButton _less;
    private readonly HoldingButton _more;
    private readonly TextButton _sell;
    private Sale _sale = null!;

    public SaleCard(UITheme theme, Action<Sale> sell) : base(theme.Picture("card"))
    {
        _place = new ShownItem(theme, side: 112) { X = 10, Y = 10 };
        TextStyle name = theme.Text("answer") with { Size = 28 };
        _name = new Label("", name) { X = 142, Y = 26, MaxWidth = 304 };
        _some = new Label("", theme.Text("small") with { Size = 28, Color = theme.Color("second") }) { X = 142, Y = 69 };
        _use = new UseSign(theme) { X = 370, Y = 64 };
        _less = StepButton(theme, "minus", x: 454, -1);
        _number = new Label("", theme.Text("button")) { Width = 72, X = 546, Y = 44, TextAlign = TextAlign.Middle };
        _more = StepButton(theme, "plus", x: 614, 1);
        _sell = SellButton(theme, () => sell(_sale));
        Children = [_place, _name, _some, _use, _less, _number, _more, _sell];
    }

    public void Show(Sale sale)
    {
        _sale = sale;
        _place.Show(sale.Slot.Icon, 0, (int)sale.Slot.Quality);
        ItemData thing = sale.Slot.Items[0].Data;
        _name.Text = thing.Name;
        _use.Show(thing);
        Refresh();
    }

    private HoldingButton StepButton(UITheme theme, string icon, float x, int by)
    {
        var button = new HoldingButton(theme, icon) { Name = icon, X = x, Y = 18, Scale = new Vector2(96 / 104f), Pivot = Anchor.TopLeft };
        button.OnHolding += () => Change(by);
        return button;
    }

    private static TextButton SellButton(UITheme theme, Action sell) => new(theme, "")
    {
        Name = "sellIt",
        X = 726,
        Y = 18,
        Width = 228,
        Height = 100,
        Padding = new Edges(12, 0, 12, 12),
        Style = theme.Text("answer"),
        LongStyle = theme.Text("answer") with { Size = 28 },
        Clicked = sell,
    };

    private void Change(int by)
    {
        int quantity = Math.Clamp(_sale.Quantity + by, 1, _sale.Slot.Count);
        if (quantity == _sale.Quantity) return;

        _sale.Quantity = quantity;
        Refresh();
        SoundLibrary sounds = GLOBAL.SoundLibrary;
        bool isEnd = by > 0 ? !_more.IsEnabled : !_less.IsEnabled;
        (by > 0 ? isEnd ? sounds.full : sounds.add : isEnd ? sounds.depleted : sounds.sub).PlaySound();
    }

    private void Refresh()
    {
        int quantity = _sale.Quantity, all = _sale.Slot.Count;
        _some.Text = ShopTexts.SomeOf.GetText($"{quantity}", $"{all}");
        _number.Text = $"{quantity}";
        _sell.Text =
            ShopTexts.SellFor.GetText(Currency.Money.CurrencySpriteTag() + " " + UITheme.Number(_sale.Slot.GetSellPrice(quantity)));
        (_less.IsEnabled, _more.IsEnabled) = (quantity > 1, quantity < all);
    }
}

/// <summary>How many items of a stack to sell.</summary>
internal sealed class Sale(InventorySlot slot)
{
    public InventorySlot Slot => slot;
    public int Quantity { get; set; } = 1;
}
