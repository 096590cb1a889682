namespace userInterface;

/// <summary>Shows a price on an answer, a button or a shelf.</summary>
public class PriceTag : Image
{
    private readonly Label _number;
    private readonly Color _usual;
    private readonly Color _refused;

    public PriceTag(UITheme theme, int amount, string icon = "coin") : base(theme.Picture("price"))
    {
        _number = new Label(UITheme.Number(amount), theme.Text("answer")) { Anchor = Anchor.Middle };
        (_usual, _refused) = (_number.Style.Color, theme.Color("refused"));
        Padding = theme.Inside("price");
        Align = Anchor.Left;
        Children = [theme.IconOn("price", icon), _number];
    }

    /// <summary>Shows one part of a price in several currencies. Hidden if the amount is 0.</summary>
    /// <param name="amount">The price in this currency.</param>
    /// <param name="isMet">Whether the player can pay it. Otherwise it is red.</param>
    public void ShowPart(int amount, bool isMet)
    {
        IsVisible = amount > 0;
        Show(amount, isMet);
    }

    /// <summary>Shows a price, in red if the player can't pay it.</summary>
    public void Show(int amount, bool isMet)
    {
        _number.Text = UITheme.Number(amount);
        _number.Style = _number.Style with { Color = isMet ? _usual : _refused };
    }
}
