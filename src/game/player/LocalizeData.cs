using item;
using localization;
using time;

namespace player;

/// <summary>
/// Display names of enum values such as stats, skills, days and months. A value without one is shown by its name in code.
/// </summary>
public sealed record LocalizeData
{
    /// <summary>Label of the action "talk", the first in a villager's menu.</summary>
    public required BilingualText ngobrol { get; init; }
    public required Dictionary<StatType, BilingualText> stat { get; init; } = [];
    public required Dictionary<SkillType, BilingualText> skill { get; init; } = [];

    /// <summary>Where each stat can be trained, for messages about missing requirements.</summary>
    public required Dictionary<StatType, BilingualText> statSchool { get; init; } = [];

    /// <summary>Where each skill can be practised, for messages about missing requirements.</summary>
    public required Dictionary<SkillType, BilingualText> skillSchool { get; init; } = [];
    public required Dictionary<Weekday, BilingualText> day { get; init; } = [];
    public required Dictionary<Month, BilingualText> month { get; init; } = [];

    /// <summary>Names of the phases of a day, such as morning.</summary>
    public required Dictionary<DayPhase, BilingualText> dayTime { get; init; } = [];

    /// <summary>Names of the kinds of items, such as vegetables. Only for those that recipes ask for.</summary>
    public required Dictionary<ItemType, BilingualText> kind { get; init; } = [];

    public string GetLabel(StatType value) => LabelOf(value, stat);
    public string GetLabel(SkillType value) => LabelOf(value, skill);
    public string GetLabel(Weekday value) => LabelOf(value, day);
    public string GetLabel(Month value) => LabelOf(value, month);
    public string GetLabel(DayPhase value) => LabelOf(value, dayTime);
    public string GetLabel(ItemType value) => LabelOf(value, kind);

    private static string LabelOf<T>(T value, Dictionary<T, BilingualText> labels) where T : struct, Enum =>
        labels.TryGetValue(value, out BilingualText label) ? label : value.ToString();
}
