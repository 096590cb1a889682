using actor;
using core;
using player;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>Shows the energy and the time that a training takes.</summary>
internal sealed class SessionCostCard : Card
{
    private const float IconSize = 92;

    public SessionCostCard(UITheme theme, Training training) : base(theme)
    {
        ActEntry session = training.Entry.coin;
        TextStyle style = theme.Style("answer");
        string energyLeft = Training.IsTooTiredFor(session) ? TextFormat.Colorize($" ({GLOBAL.Player.Energy})", "red") : "";
        string energy = TrainingTexts.Energy.GetText(UITheme.FormatChange(session.energyLost));
        X = -16;
        Width = 456;
        Height = 424;
        Padding = default;
        Children =
        [
            new Column
            {
                Anchor = Anchor.Center,
                Align = Anchor.Top,
                Spacing = 40,
                Children =
                [
                    CreatePart(theme.Icon("energy"), new Label(energy + energyLeft, style) { Name = "energyLost" }),
                    CreatePart(theme.Icon("clock"), new Label(TrainingTexts.Time.GetText($"+{session.time}"), style)),
                ],
            },
        ];
    }

    private static Column CreatePart(UIPicture icon, Label label) => new()
    {
        Align = Anchor.Top,
        Spacing = 8,
        Children = [new Image(icon) { Width = IconSize, Height = IconSize }, label],
    };
}
