using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Coins earned in an hour of work. They rise beside the player character and fade.</summary>
internal sealed class Earnings : Element
{
    private const float RiseSeconds = 0.9f;
    private const float RiseHeight = 90;
    private const float CoinSize = 64;

    public Earnings(UITheme theme, int coins)
    {
        Anchor = Anchor.TopLeft;
        X = 1236;
        Y = 620; // below the employer's note
        Opacity = 0;
        IsTouchable = false;
        var coin = new Image(theme.Icon("coin")) { Width = CoinSize, Height = CoinSize };
        Children = [coin, CreateLabel("edgeOfEarned"), CreateLabel("earned")]; // the outline, and the text on it

        Label CreateLabel(string style) => new($"+{coins}", theme.Style(style)) { X = CoinSize + 16, Y = -4, Wraps = false };
    }

    public void Rise() => this.Tweens.Run(0, 1, RiseSeconds, progress =>
    {
        Shift = new Vector2(0, -progress * RiseHeight);
        Opacity = 1 - progress * progress;
    }).With(Ease.Out).Named(this);
}
