using online;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>A day in the calendar of presents. If the present has been taken, it is stamped with a goose's foot.</summary>
internal sealed class RewardDayView : Image
{
    private const float DayWidth = 192, FullRowWidth = 604;

    private readonly UITheme _theme;

    /// <param name="theme">The UI theme.</param>
    /// <param name="present">The present of this day.</param>
    /// <param name="day">The number of the day, from 1.</param>
    /// <param name="isToday">Whether the player can take it now.</param>
    /// <param name="isTaken">Whether the player has taken it.</param>
    /// <param name="fillsRow">Whether the day has a whole row of the calendar.</param>
    public RewardDayView(UITheme theme, RewardSpec present, int day, bool isToday, bool isTaken, bool fillsRow)
        : base(theme.Picture(isToday ? "leaf-today" : "leaf"))
    {
        _theme = theme;
        TextStyle bold = theme.Text("answer") with { Size = 28 };
        string heading = isToday ? PhoneTexts.Today : PhoneTexts.NumberedGift.GetText($"{day}");
        Width = fillsRow ? FullRowWidth : DayWidth;
        Children =
        [
            new Label(heading, isToday ? bold : bold with { Color = theme.Color("paper") }) { Anchor = Anchor.Top, Y = 8 },
            fillsRow ? CreateWideContent(present) : new Image(GetIcon(present)) { Anchor = Anchor.Top, Y = 52, Width = 80, Height = 80 },
            new Label($"{present.amount}", bold) { Anchor = Anchor.Top, Y = 128, IsVisible = !fillsRow && !isTaken },
            new Image(theme.Picture("stamp")) { Anchor = Anchor.Top, Y = 52, IsVisible = isTaken },
        ];
        Children[1].Opacity = isTaken ? 0.55f : 1;
    }

    /// <summary>Creates the wide layout for the last present of a list: a gift box, and beside it the contents.</summary>
    private Row CreateWideContent(RewardSpec present)
    {
        const int maxIcons = 2;
        var icons = new Row { Spacing = -18 };
        for (int i = 0; i < Math.Clamp(present.amount, 1, present.kind == RewardKind.Money ? 1 : maxIcons); i++)
        {
            icons.Add(new Image(GetIcon(present)) { Width = 88, Height = 88 });
        }
        string text = present.kind == RewardKind.Ticket ? PhoneTexts.Tickets.GetText($"{present.amount}") : GetAmountText(present);
        return new Row
        {
            X = 50,
            Y = 50,
            Spacing = 46,
            Align = Anchor.Left,
            Children =
            [
                new Image(_theme.Icon("gift")) { Width = 96, Height = 96 },
                new Row { Spacing = 20, Align = Anchor.Left, Children = [icons, new Label(text, _theme.Text("answer"))] },
            ],
        };
    }

    private UIPicture? GetIcon(RewardSpec present) => present.kind switch
    {
        RewardKind.Money => _theme.Icon("coin"),
        RewardKind.Ticket => _theme.Icon("ticket"),
        _ => present.item?.icon,
    };

    private static string GetAmountText(RewardSpec present) => present.item is { } item && present.kind == RewardKind.Item
        ? TextFormat.WithCount($"{present.amount}", item.Name)
        : $"{present.amount}";
}
