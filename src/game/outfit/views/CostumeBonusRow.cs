using player;
using userInterface;

namespace outfit;

/// <summary>A row that shows what a piece of clothing adds to stats and skills.</summary>
public sealed class CostumeBonusRow : Row
{
    private const float IconSize = 48;

    private readonly UITheme _theme;

    public CostumeBonusRow(UITheme theme)
    {
        _theme = theme;
        Spacing = 24;
        Align = Anchor.Left;
    }

    /// <summary>Shows the bonuses of this piece. Null empties the row.</summary>
    public void Show(CostumeData? costume) => Children = costume is null
        ? []
        : [
            .. from stat in Enum.GetValues<StatType>() where costume[stat] != 0 select NewBonus(stat.StatIcon(), costume[stat]),
            .. from skill in Enum.GetValues<SkillType>() where costume[skill] != 0 select NewBonus(skill.SkillIcon(), costume[skill]),
        ];

    private Row NewBonus(Picture? icon, int amount) => new()
    {
        Spacing = 6,
        Align = Anchor.Left,
        Children = [new Image(icon) { Width = IconSize, Height = IconSize }, new GainLabel(_theme) { Amount = amount }],
    };
}
