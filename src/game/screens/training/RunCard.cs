using actor;
using core;
using player;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>What one run of a training gives her and takes.</summary>
internal sealed class RunCard : Card
{
    private const float RowHeight = 128, IconSize = 72;

    public RunCard(Kit kit, Training training) : base(kit)
    {
        ActEntry act = training.Entry.coin;
        StatType stat = training.Stat;
        TextStyle style = kit.Text("answer") with { LineHeight = 48 };
        int bonus = training.Bonus;
        string gain = $"{stat.GetStatLabel()} {Kit.Signed(act.gain)}";
        if (bonus != 0)
        {
            gain += $"\n{TextFormat.Colorize(Kit.Signed(bonus), bonus > 0 ? "green" : "red")} = {act.gain + bonus}";
        }
        string left = Training.IsTooTiredFor(act) ? TextFormat.Colorize($" ({GLOBAL.Player.Energy})", "red") : "";
        (X, Width, Height) = (-16, 456, 424);
        Padding = default;
        Children =
        [
            Line(0, stat.StatIcon(), new Label(gain, style)),
            Line(1, kit.Icon("energy"), new Label(TrainingTexts.Energy.GetText(Kit.Signed(act.energyLost)) + left, style)),
            Line(2, kit.Icon("clock"), new Label(TrainingTexts.Time.GetText($"+{act.time}"), style)),
        ];
    }

    private static Element Line(int row, Piece? icon, Label words)
    {
        words.X = 92;
        return new Element
        {
            X = 28,
            Y = 28 + row * RowHeight,
            Width = 420,
            Height = RowHeight,
            Align = Anchor.Left,
            Children = [new Image(icon) { Width = IconSize, Height = IconSize }, words],
        };
    }
}
