using online;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>A day in the calendar of presents. If the present has been taken, it is stamped with a goose's foot.</summary>
internal sealed class RewardLeaf : Image
{
    private const float UsualWidth = 192, WholeWidth = 604;

    private readonly UITheme _theme;

    /// <param name="theme">The UI theme.</param>
    /// <param name="present">The present of this day.</param>
    /// <param name="day">The number of the day, from 1.</param>
    /// <param name="isToday">Whether the player can take it now.</param>
    /// <param name="isTaken">Whether the player has taken it.</param>
    /// <param name="isAlone">Whether the day has a whole row of the calendar.</param>
    public RewardLeaf(UITheme theme, RewardSpec present, int day, bool isToday, bool isTaken, bool isAlone)
        : base(theme.Picture(isToday ? "leaf-today" : "leaf"))
    {
        _theme = theme;
        TextStyle bold = theme.Text("answer") with { Size = 28 };
        string heading = isToday ? PhoneTexts.Today : PhoneTexts.NumberedGift.GetText($"{day}");
        Width = isAlone ? WholeWidth : UsualWidth;
        Children =
        [
            new Label(heading, isToday ? bold : bold with { Color = theme.Color("paper") }) { Anchor = Anchor.Top, Y = 8 },
            isAlone ? Spread(present) : new Image(IconOf(present)) { Anchor = Anchor.Top, Y = 52, Width = 80, Height = 80 },
            new Label($"{present.amount}", bold) { Anchor = Anchor.Top, Y = 128, IsVisible = !isAlone && !isTaken },
            new Image(theme.Picture("stamp")) { Anchor = Anchor.Top, Y = 52, IsVisible = isTaken },
        ];
        Children[1].Opacity = isTaken ? 0.55f : 1;
    }

    /// <summary>Creates the wide layout for the last present of a list: a gift box, and beside it the contents.</summary>
    private Row Spread(RewardSpec present)
    {
        const int most = 2;
        var things = new Row { Spacing = -18 };
        for (int i = 0; i < Math.Clamp(present.amount, 1, present.kind == RewardKind.Money ? 1 : most); i++)
        {
            things.Add(new Image(IconOf(present)) { Width = 88, Height = 88 });
        }
        string words = present.kind == RewardKind.Ticket ? PhoneTexts.Tickets.GetText($"{present.amount}") : WordsFor(present);
        return new Row
        {
            X = 50,
            Y = 50,
            Spacing = 46,
            Align = Anchor.Left,
            Children =
            [
                new Image(_theme.Icon("gift")) { Width = 96, Height = 96 },
                new Row { Spacing = 20, Align = Anchor.Left, Children = [things, new Label(words, _theme.Text("answer"))] },
            ],
        };
    }

    private UIPicture? IconOf(RewardSpec present) => present.kind switch
    {
        RewardKind.Money => _theme.Icon("coin"),
        RewardKind.Ticket => _theme.Icon("ticket"),
        _ => present.item?.icon,
    };

    private static string WordsFor(RewardSpec present) => present.item is { } item && present.kind == RewardKind.Item
        ? TextFormat.Several($"{present.amount}", item.Name)
        : $"{present.amount}";
}
