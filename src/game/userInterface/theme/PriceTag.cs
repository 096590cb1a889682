namespace userInterface;

/// <summary>Shows a price on an answer, a button or a shelf.</summary>
public class PriceTag : Image
{
    private readonly Label _number;
    private readonly Color _normalColor;
    private readonly Color _tooExpensiveColor;

    public PriceTag(UITheme theme, int amount, string icon = "coin") : base(theme.Picture("price"))
    {
        _number = new Label(UITheme.FormatNumber(amount), theme.Style("answer")) { Anchor = Anchor.Center };
        _normalColor = _number.Style.Color;
        _tooExpensiveColor = theme.Color("refused");
        Padding = theme.GetPadding("price");
        Align = Anchor.Left;
        Children = [theme.CreateIconOn("price", icon), _number];
    }

    /// <summary>Shows one part of a price in several currencies. Hidden if the amount is 0.</summary>
    /// <param name="amount">The price in this currency.</param>
    /// <param name="canAfford">Whether the player can pay it. Otherwise it is red.</param>
    public void ShowPart(int amount, bool canAfford)
    {
        IsVisible = amount > 0;
        Show(amount, canAfford);
    }

    /// <summary>Shows a price, in red if the player can't pay it.</summary>
    public void Show(int amount, bool canAfford)
    {
        _number.Text = UITheme.FormatNumber(amount);
        _number.Style = _number.Style with { Color = canAfford ? _normalColor : _tooExpensiveColor };
    }
}
