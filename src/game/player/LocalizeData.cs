using item;
using localization;
using time;

namespace player;

/// <summary>
/// What the player reads for the things that code only counts: stats, skills, days, months. One without a text shows by
/// the name that it has in code.
/// </summary>
public sealed record LocalizeData
{
    /// <summary>To talk: the first thing that one can do with a villager.</summary>
    public required Wording ngobrol { get; init; }
    public required Dictionary<StatType, Wording> stat { get; init; } = [];
    public required Dictionary<SkillType, Wording> skill { get; init; } = [];

    /// <summary>Where she learns it, for whoever refuses her something for want of it.</summary>
    public required Dictionary<StatType, Wording> statSchool { get; init; } = [];

    /// <inheritdoc cref="statSchool"/>
    public required Dictionary<SkillType, Wording> skillSchool { get; init; } = [];
    public required Dictionary<Weekday, Wording> day { get; init; } = [];
    public required Dictionary<Month, Wording> month { get; init; } = [];
    public required Dictionary<DayPhase, Wording> dayTime { get; init; } = [];

    /// <summary>Only what recipes ask for.</summary>
    public required Dictionary<ItemType, Wording> kind { get; init; } = [];

    public string GetLabel(StatType value) => LabelOf(value, stat);
    public string GetLabel(SkillType value) => LabelOf(value, skill);
    public string GetLabel(Weekday value) => LabelOf(value, day);
    public string GetLabel(Month value) => LabelOf(value, month);
    public string GetLabel(DayPhase value) => LabelOf(value, dayTime);
    public string GetLabel(ItemType value) => LabelOf(value, kind);

    private static string LabelOf<T>(T value, Dictionary<T, Wording> labels) where T : struct, Enum =>
        labels.TryGetValue(value, out Wording label) ? label : value.ToString();
}
