using actor;
using core;
using economy;
using item;
using player;
using quest;
using time;
using userInterface;

namespace phone;

/// <summary>What stands on the paper of one quest.</summary>
/// <param name="Paper">Its colour says what kind it is.</param>
/// <param name="Title">What she is to bring, or where she is to go.</param>
/// <param name="Words">How far she is, and a word from whoever asks.</param>
/// <param name="Thing">What she is to bring.</param>
internal sealed record QuestNote(string Paper, string Title, string Words, ItemData? Thing = null)
{
    // Between figures that stand on one line.
    private const string Gap = "   ";

    private static int Money => GLOBAL.Player.GetCurrency(Currency.Money);

    /// <param name="quest">What it is about.</param>
    /// <param name="isDone">A large button takes the place of what does not matter any more.</param>
    public static QuestNote Of(IQuestInstance quest, bool isDone)
    {
        string words = quest.Data.questDescription, wish = isDone ? "" : words;
        return (quest, quest.Data) switch
        {
            (AntagonistQuestInstance demand, _) => OfThing("note-sky", demand, wish),
            (WantedItem request, _) => OfThing("note", request, wish),
            (_, AppointmentQuest date) => new("note-rose", date.scene.Name, $"<sprite=9> {DayOf(date)}\n{words}"),
            (_, MoveSceneQuest way) => new("note-mint", way.target.Name, $"{way.questName}\n{words}"),
            (_, ScriptedQuest { item: { } thing } errand) => new("note", errand.questName, words, thing),
            (_, ScriptedQuest { type: ScriptedQuestType.SellItem } errand) => new("note", errand.questName, words),
            (_, ScriptedQuest { buyHouseData: not null } goal) => new("note-butter", goal.questName, $"{FiguresOf(goal)}\n{wish}"),
            (_, ScriptedQuest { moneyNeed: > 0 } goal) => new("note-butter", goal.questName, $"{FiguresOf(goal)}\n{words}"),
            (_, ScriptedQuest goal) => new("note-butter", goal.questName, words),
            _ => throw new ArgumentOutOfRangeException(nameof(quest), quest, null),
        };
    }

    /// <summary>The first number is what she has brought, the second what is still wanted.</summary>
    private static QuestNote OfThing(string paper, WantedItem wanted, string words)
    {
        string name = wanted.Target?.Name ?? wanted.Data.questName;
        return new QuestNote(paper, name, $"{wanted.Count - wanted.CountLeft}/{wanted.CountLeft}{Gap}{words}", wanted.Target);
    }

    /// <summary>Sunday, and the times at which he is there.</summary>
    private static string DayOf(AppointmentQuest date)
    {
        string day = Weekday.Sun.GetWeekdayLabel();
        if (date.dayTime == AppointmentQuest.AnyTime) return QuestTexts.AnyTime.GetText(day);

        IEnumerable<DayPhase> times = Enum.GetValues<DayPhase>().Where(phase => phase.IsIn(date.dayTime));
        return $"{day} {string.Join(", ", times.Select(Signs.GetDayPhaseLabel))}";
    }

    /// <summary>What she has of all that it takes. More than enough is shown, too.</summary>
    private static string FiguresOf(ScriptedQuest goal)
    {
        List<string> figures = [];
        if (goal.moneyNeed > 0) figures.Add(Figure(Currency.Money.CurrencySpriteTag(), Money, goal.moneyNeed));
        if (goal.buyHouseData is { } asked)
        {
            figures.Add(Figure(Currency.Money.CurrencySpriteTag(), Money, asked.moneyCount));
            figures.AddRange(asked.statReq.Select(static stat =>
                Figure(stat.type.GetStatSpriteTag(), GLOBAL.Player.GetStatLevel(stat.type).level, stat.level)));
            figures.AddRange(asked.skillReq.Select(static skill =>
                Figure(skill.type.SkillSpriteTag(), GLOBAL.Player.GetSkillLevel(skill.type).level, skill.level)));
        }
        return string.Join(Gap, figures);
    }

    private static string Figure(string sign, int has, int needs) => $"{sign} {Kit.Number(has)}/{Kit.Number(needs)}";
}
