using player;
using userInterface;

namespace outfit;

/// <summary>What a piece adds to stats and skills, in one row.</summary>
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

    public void Set(CostumeData? costume) => Children = costume is null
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
