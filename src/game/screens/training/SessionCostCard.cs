using actor;
using core;
using player;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>Shows the energy and the time that a training takes.</summary>
internal sealed class RunCard : Card
{
    private const float IconSize = 92;

    public RunCard(UITheme theme, Training training) : base(theme)
    {
        ActEntry act = training.Entry.coin;
        TextStyle style = theme.Text("answer");
        string left = Training.IsTooTiredFor(act) ? TextFormat.Colorize($" ({GLOBAL.Player.Energy})", "red") : "";
        string energy = TrainingTexts.Energy.GetText(UITheme.Signed(act.energyLost));
        (X, Width, Height) = (-16, 456, 424);
        Padding = default;
        Children =
        [
            new Column
            {
                Anchor = Anchor.Middle,
                Align = Anchor.Top,
                Spacing = 40,
                Children =
                [
                    Part(theme.Icon("energy"), new Label(energy + left, style) { Name = "energyLost" }),
                    Part(theme.Icon("clock"), new Label(TrainingTexts.Time.GetText($"+{act.time}"), style)),
                ],
            },
        ];
    }

    private static Column Part(UIPicture icon, Label words) => new()
    {
        Align = Anchor.Top,
        Spacing = 8,
        Children = [new Image(icon) { Width = IconSize, Height = IconSize }, words],
    };
}
