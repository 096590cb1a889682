using online;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>A day in the calendar of rewards. If the reward has been taken, it is stamped with a goose's foot.</summary>
internal sealed class RewardDayView : Image
{
    public const int Columns = 3;
    public const float FixedWidth = 192, FixedHeight = 184;
    public const float ColumnGap = 14, RowGap = 8;

    private const float FullRowWidth = Columns * FixedWidth + (Columns - 1) * ColumnGap;
    private const float TakenOpacity = 0.55f;

    private readonly UITheme _theme;

    /// <summary>The last day of a list can fill a whole row, and then shows its reward in a wide layout.</summary>
    public RewardDayView(UITheme theme, RewardSpec reward, int dayNumber, bool isToday, bool isTaken, bool fillsRow)
        : base(theme.Picture(isToday ? "leaf-today" : "leaf"))
    {
        _theme = theme;
        TextStyle bold = theme.Style("answer") with { Size = 28 };
        string heading = isToday ? PhoneTexts.Today : PhoneTexts.RewardOfDay.GetText($"{dayNumber}");
        Element content = fillsRow ? CreateWideContent(reward) : CreateIcon(reward);
        content.Opacity = isTaken ? TakenOpacity : 1;
        Width = fillsRow ? FullRowWidth : FixedWidth;
        Children =
        [
            new Label(heading, isToday ? bold : bold with { Color = theme.Color("paper") }) { Anchor = Anchor.Top, Y = 8 },
            content,
            new Label($"{reward.amount}", bold) { Anchor = Anchor.Top, Y = 128, IsVisible = !fillsRow && !isTaken },
            new Image(theme.Picture("stamp")) { Anchor = Anchor.Top, Y = 52, IsVisible = isTaken },
        ];
    }

    private Image CreateIcon(RewardSpec reward) => new(GetIcon(reward)) { Anchor = Anchor.Top, Y = 52, Width = 80, Height = 80 };

    /// <summary>Creates the wide layout for the last reward of a list: a gift box, and beside it the contents.</summary>
    private Row CreateWideContent(RewardSpec reward)
    {
        // Several items or tickets are shown as two icons that overlap.
        int iconCount = reward.kind != RewardKind.Money && reward.amount > 1 ? 2 : 1;
        var icons = new Row { Spacing = -18 };
        for (int i = 0; i < iconCount; i++) icons.Add(new Image(GetIcon(reward)) { Width = 88, Height = 88 });
        return new Row
        {
            X = 50,
            Y = 50,
            Spacing = 46,
            Align = Anchor.Left,
            Children =
            [
                new Image(_theme.Icon("gift")) { Width = 96, Height = 96 },
                new Row { Spacing = 20, Align = Anchor.Left, Children = [icons, new Label(GetAmountText(reward), _theme.Style("answer"))] },
            ],
        };
    }

    private UIPicture? GetIcon(RewardSpec reward) => reward.kind switch
    {
        RewardKind.Money => _theme.Icon("coin"),
        RewardKind.Ticket => _theme.Icon("ticket"),
        _ => reward.item?.icon,
    };

    private static string GetAmountText(RewardSpec reward) => reward switch
    {
        { kind: RewardKind.Ticket } => PhoneTexts.Tickets.GetText($"{reward.amount}"),
        { kind: RewardKind.Item, item: { } item } => TextFormat.WithCount($"{reward.amount}", item.Name),
        _ => $"{reward.amount}",
    };
}
