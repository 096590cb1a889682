namespace userInterface;

/// <summary>What something costs, on an answer or a button.</summary>
public class PriceTag : Image
{
    public PriceTag(Kit kit, int amount, string icon = "coin") : base(kit.Piece("price"))
    {
        Padding = kit.Inside("price");
        Align = Anchor.Left;
        Children = [kit.IconOn("price", icon), new Label(Kit.Number(amount), kit.Text("answer")) { Anchor = Anchor.Middle }];
    }
}
