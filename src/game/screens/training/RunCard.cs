using actor;
using core;
using player;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>What one run of a training takes, however she pays for it.</summary>
internal sealed class RunCard : Card
{
    private const float RowHeight = 144, IconSize = 72;

    public RunCard(Kit kit, Training training) : base(kit)
    {
        ActEntry act = training.Entry.coin;
        TextStyle style = kit.Text("answer");
        string left = Training.IsTooTiredFor(act) ? TextFormat.Colorize($" ({GLOBAL.Player.Energy})", "red") : "";
        string energy = TrainingTexts.Energy.GetText(Kit.Signed(act.energyLost));
        (X, Width, Height) = (-16, 456, 424);
        Padding = default;
        Children =
        [
            Line(0, kit.Icon("energy"), new Label(energy + left, style) { Name = "energyLost" }),
            Line(1, kit.Icon("clock"), new Label(TrainingTexts.Time.GetText($"+{act.time}"), style)),
        ];
    }

    private static Element Line(int row, Piece icon, Label words)
    {
        words.X = 92;
        return new Element
        {
            X = 28,
            Y = 68 + row * RowHeight,
            Width = 420,
            Height = RowHeight,
            Align = Anchor.Left,
            Children = [new Image(icon) { Width = IconSize, Height = IconSize }, words],
        };
    }
}
