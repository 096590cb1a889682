/*
 * Shows one card for each stat and skill, with the total that the worn clothes add to it. The
 * constructor builds the cards once and keeps their amount labels in two arrays, ordered by enum
 * value. Set then only writes new amounts into these labels, so it can be called after each change
 * of clothes.
 */
using core;
using player;
using userInterface;

namespace outfit;

/// <summary>What all worn clothes add to each stat and skill.</summary>
public sealed class CostumeStatModView : Element
{
    // One column for each stat, and below it one of the skills.
    private const int ColumnCount = 4;
    private const float IconSize = 38;

    private readonly UITheme _theme;
    private readonly Grid _cards;
    private readonly GainLabel[] _stats;
    private readonly GainLabel[] _skills;

    public CostumeStatModView(UITheme theme)
    {
        _theme = theme;
        _cards = new Grid { Columns = ColumnCount, Spacing = 10 };
        Children = [_cards];
        // NewCard adds to the grid as a side effect, so _theme and _cards must be set first. The
        // stats come before the skills, which puts skill 0 below stat 0.
        _stats = [.. Enum.GetValues<StatType>().Select(stat => NewCard(stat.GetStatLabel(), stat.StatIcon()))];
        _skills = [.. Enum.GetValues<SkillType>().Select(skill => NewCard(skill.GetSkillLabel(), skill.SkillIcon()))];
        Set();
    }

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;

    /// <summary>Shows what the clothes add that the player character wears now.</summary>
    public void Set()
    {
        // The index is both the array position and the enum value. This needs the values 0 to 3 in
        // both enums.
        for (int i = 0; i < ColumnCount; i++)
        {
            _stats[i].Amount = Wardrobe.GetBonus((StatType)i);
            _skills[i].Amount = Wardrobe.GetBonus((SkillType)i);
        }
    }

    /// <summary>
    /// Adds a card to the grid and returns just its amount label, the part that changes later.
    /// </summary>
    private GainLabel NewCard(string name, Picture? icon)
    {
        var gain = new GainLabel(_theme);
        _cards.Add(new Card(_theme)
        {
            Width = 251.5f,
            Height = 78,
            Padding = default,
            Children =
            [
                new Row
                {
                    Anchor = Anchor.Top,
                    Y = 4,
                    Height = IconSize,
                    Spacing = 8,
                    Align = Anchor.Left,
                    Children = [new Image(icon) { Width = IconSize, Height = IconSize }, gain],
                },
                new Label(name, _theme.Style("small") with { Size = 28, LineHeight = 32 })
                {
                    Anchor = Anchor.Bottom,
                    Y = -4,
                    Wraps = false,
                },
            ],
        });
        return gain;
    }
}
