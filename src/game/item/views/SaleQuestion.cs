using userInterface;

namespace item;

/// <summary>Confirmation for a sale, with the items and their price.</summary>
public static class SaleQuestion
{
    /// <summary>Asks whether to sell this many items of a slot.</summary>
    public static PopUpQuestion Set(
        this PopUpQuestion popUp, string info, InventorySlot slot, int quantity, Action? yes, Action? no, Action? close) =>
        popUp.Set(info, yes, no, close, Describe(Stage.Current.Theme, slot, quantity));

    private static ItemSummaryCard Describe(UITheme theme, InventorySlot slot, int quantity)
    {
        ItemData data = slot.Items[0].Data;
        return new ItemSummaryCard(theme, data.icon, data.Name, data.Description,
            new Label($"{quantity}/{slot.Count}", theme.Style("answer")), new PriceTag(theme, slot.GetSellPrice(quantity)));
    }
}
