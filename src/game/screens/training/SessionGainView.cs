using player;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>Shows how much a training raises a stat, including the bonus from clothes.</summary>
internal sealed class SessionGainView : Row
{
    private const float IconSize = 44;

    public SessionGainView(UITheme theme, Training training, ActEntry session)
    {
        int bonus = training.Bonus;
        string gain = UITheme.FormatChange(session.gain);
        string coloredBonus = TextFormat.Colorize(UITheme.FormatChange(bonus), bonus > 0 ? "green" : "red");
        if (bonus != 0) gain += $" {coloredBonus} = {session.gain + bonus}";
        Anchor = Anchor.Top;
        Spacing = 12;
        Align = Anchor.Left;
        Children =
        [
            new Image(training.Stat.StatIcon()) { Width = IconSize, Height = IconSize },
            new Label(gain, theme.Style("answer") with { Size = 32 }) { Name = "gain", Wraps = false },
        ];
    }
}
