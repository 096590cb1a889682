namespace userInterface;

/// <summary>What something costs, on an answer, a button or a shelf.</summary>
public class PriceTag : Image
{
    private readonly Label _number;
    private readonly Color _usual;
    private readonly Color _refused;

    public PriceTag(Kit kit, int amount, string icon = "coin") : base(kit.Piece("price"))
    {
        _number = new Label(Kit.Number(amount), kit.Text("answer")) { Anchor = Anchor.Middle };
        (_usual, _refused) = (_number.Style.Color, kit.Color("refused"));
        Padding = kit.Inside("price");
        Align = Anchor.Left;
        Children = [kit.IconOn("price", icon), _number];
    }

    /// <summary>It is red while she lacks it. What costs none of this has no tag of it.</summary>
    public void ShowPart(int amount, bool isMet)
    {
        IsVisible = amount > 0;
        Show(amount, isMet);
    }

    /// <summary>It is red while she lacks it.</summary>
    public void Show(int amount, bool isMet)
    {
        _number.Text = Kit.Number(amount);
        _number.Style = _number.Style with { Color = isMet ? _usual : _refused };
    }
}
