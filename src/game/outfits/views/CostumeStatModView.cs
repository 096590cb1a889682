/*
 * Builds one column per gift and skill, gifts above skills, and keeps the amount labels so that
 * later updates only change numbers. The sums come from the wardrobe, which leaves hair out.
 * Nothing here listens for changes: Set must be called again after she changes clothes.
 */
using core;
using player;
using userInterface;

namespace outfit;

/// <summary>What all that she wears adds to each of her gifts and skills.</summary>
public sealed class CostumeStatModView : Card
{
    /// <summary>
    /// Also the count of amounts that Set fills in each row.
    /// </summary>
    private const int Columns = 4;
    private const float ColumnWidth = 256, RowHeight = 62;
    private const float IconSize = 44;

    private readonly Kit _kit;
    private readonly GainLabel[] _stats;
    private readonly GainLabel[] _skills;

    public CostumeStatModView(Kit kit) : base(kit)
    {
        // Must come before the rows, since NewRow reads it.
        _kit = kit;
        Padding = default;
        _stats = [.. Enum.GetValues<StatType>().Select((stat, i) => NewRow(stat.GetStatLabel(), stat.StatIcon(), i, row: 0))];
        _skills = [.. Enum.GetValues<SkillType>().Select((skill, i) => NewRow(skill.GetSkillLabel(), skill.SkillIcon(), i, row: 1))];
        Set();
    }

    private static CostumeSystem Wardrobe => SystemLocator.CostumeSystem;

    public void Set()
    {
        // The index serves as label position and as enum value at once, so both enums must number
        // their first four members 0 to 3.
        for (int i = 0; i < Columns; i++)
        {
            _stats[i].Amount = Wardrobe.GetBonus((StatType)i);
            _skills[i].Amount = Wardrobe.GetBonus((SkillType)i);
        }
    }

    /// <summary>
    /// Adds the row to the card and returns only its amount label. Column 3 of row 1 lands at X 14
    /// + 3 * 256 = 782, Y 25 + 62 = 87.
    /// </summary>
    private GainLabel NewRow(string name, Picture? icon, int column, int row)
    {
        TextStyle style = _kit.Text("small") with { Size = 28 };
        var gain = new GainLabel(_kit, size: 28) { Anchor = Anchor.TopRight, Y = 5 };
        Add(new Element
        {
            X = 14 + column * ColumnWidth,
            Y = 25 + row * RowHeight,
            Width = 246,
            Height = IconSize,
            Children =
            [
                new Image(icon) { Width = IconSize, Height = IconSize },
                new Label(name, style) { X = 48, Y = 5, MaxWidth = 162, LongStyle = style with { Size = 20, LineHeight = 35 } },
                gain,
            ],
        });
        return gain;
    }
}
