using item;

namespace userInterface;

/// <summary>Asks her something that she answers with yes or no; before a sale it also shows what she sells and for how much.</summary>
public sealed class PopUpQuestion : NotePopUp
{
    private readonly Kit _kit;
    private readonly Card _goods;
    private Action? _yes;
    private Action? _no;

    public PopUpQuestion(Kit kit) : base(kit)
    {
        _kit = kit;
        _goods = new Card(kit) { Width = Length.Fill };
        Offer(_goods, new Row
        {
            Spacing = 24,
            Children =
            [
                new TextButton(kit, MenuTexts.No) { Name = "no", Width = 344, Clicked = OnNo },
                new TextButton(kit, MenuTexts.Yes, isMain: true) { Name = "yes", Width = 344, Clicked = OnYes, Shortcut = Key.Enter },
            ],
        });
    }

    public PopUpQuestion Set(string question, Action? yes, Action? no, Action? close)
    {
        Serve(() => Ask(question, yes, no, goods: null), close);
        return this;
    }

    /// <summary>Asks whether she is sure that she wants to sell so many of the things in a slot.</summary>
    public PopUpQuestion Set(string info, InventorySlot slot, int quantity, Action? yes, Action? no, Action? close)
    {
        Serve(() => Ask(info, yes, no, Describe(slot, quantity)), close);
        return this;
    }

    private void Ask(string question, Action? yes, Action? no, Element? goods)
    {
        (Words.Text, _yes, _no) = (question, yes, no);
        _goods.IsVisible = goods is not null;
        _goods.Children = goods is null ? [] : [goods];
    }

    private Row Describe(InventorySlot slot, int quantity)
    {
        ItemData data = ItemDatabase.GetItemData(slot.DataId)!;
        return new Row
        {
            Width = Length.Fill,
            Spacing = 24,
            Align = Anchor.Left,
            Children =
            [
                new Image(data.icon) { Width = 112, Height = 112 },
                new Column
                {
                    Width = Length.Fill,
                    Spacing = 8,
                    Children = [new Label(data.Name, _kit.Text("name")), new Label(data.Description, _kit.Text("small"))],
                },
                new Column
                {
                    Spacing = 12,
                    Align = Anchor.TopRight,
                    Children = [new Label($"{quantity}/{slot.Count}", _kit.Text("answer")), new PriceTag(_kit, slot.GetSellPrice(quantity))],
                },
            ],
        };
    }

    private void OnYes() => Leave(_yes);
    private void OnNo() => Leave(_no);
}
