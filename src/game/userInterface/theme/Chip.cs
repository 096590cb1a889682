namespace userInterface;

/// <summary>Shows an amount that the player owns, such as coins or tickets. The number counts up or down to its new value.</summary>
public class Chip : Image
{
    private const float CountSeconds = 0.4f;

    private readonly Label _number;
    private float _shownAmount;

    public Chip(UITheme theme, string icon) : base(theme.Picture("chip"))
    {
        _number = new Label("0", theme.Style("button")) { Anchor = Anchor.Center, Wraps = false };
        Padding = theme.GetPadding("chip");
        Children = [theme.CreateIconOn("chip", icon), _number];
    }

    public int Amount
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Canvas?.Stage.Tweens.Stop(this);
            if (Canvas is null) Show(value);
            else Canvas.Stage.Tweens.Run(_shownAmount, value, CountSeconds, Show).With(Ease.Out).Named(this);
        }
    }

    public string Text => _number.Text;

    private void Show(float amount)
    {
        _shownAmount = amount;
        _number.Text = UITheme.FormatNumber((int)MathF.Round(amount));
    }
}
