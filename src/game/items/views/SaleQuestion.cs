using userInterface;

namespace item;

/// <summary>Shows her in a question what she is about to sell, and for how much.</summary>
public static class SaleQuestion
{
    /// <summary>Asks whether she is sure that she wants to sell so many of the things in a slot.</summary>
    public static PopUpQuestion Set(
        this PopUpQuestion popUp, string info, InventorySlot slot, int quantity, Action? yes, Action? no, Action? close) =>
        popUp.Set(info, yes, no, close, Describe(Stage.Current.Kit, slot, quantity));

    private static Row Describe(Kit kit, InventorySlot slot, int quantity)
    {
        ItemData data = slot.Items[0].Data;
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
                    Children = [new Label(data.Name, kit.Text("name")), new Label(data.Description, kit.Text("small"))],
                },
                new Column
                {
                    Spacing = 12,
                    Align = Anchor.TopRight,
                    Children = [new Label($"{quantity}/{slot.Count}", kit.Text("answer")), new PriceTag(kit, slot.GetSellPrice(quantity))],
                },
            ],
        };
    }
}
