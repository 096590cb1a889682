using actor;
using core;
using cutscene;
using economy;
using item;
using minigame;
using player;
using quest;
using relation;
using time;
using userInterface;

namespace phone;

/// <summary>The contents of a quest's note on the notice board.</summary>
/// <param name="Paper">The background. Its colour shows the kind of quest.</param>
/// <param name="Title">The item to bring, or the place to go to.</param>
/// <param name="Words">The progress, and a text of the villager who gives the quest.</param>
/// <param name="Thing">The item to bring, or null.</param>
internal sealed record QuestNote(string Paper, string Title, string Words, ItemData? Thing = null)
{
    // Between numbers on the same line.
    private const string Gap = "   ";

    private const string Tick = " <sprite=16>";

    private static int Money => GLOBAL.Player.GetCurrency(Currency.Money);

    /// <summary>Creates the note for a quest.</summary>
    /// <param name="quest">The quest to describe.</param>
    /// <param name="isDone">Whether it is finished. The text is then shorter, to leave space for the claim button.</param>
    public static QuestNote Of(IQuestInstance quest, bool isDone)
    {
        string words = quest.Data.questDescription, wish = isDone ? "" : words, told = isDone ? Tick : words;
        return (quest, quest.Data) switch
        {
            (AntagonistQuestInstance demand, _) => OfThing("note-sky", demand, wish, isDone),
            (ItemQuestInstance request, _) => OfThing("note", request, wish, isDone),
            (_, AppointmentQuest date) => new("note-rose", date.scene.Name, $"<sprite=9> {DayOf(date)}\n{wish}"),
            (_, MoveSceneQuest way) => new("note-mint", way.target.Name, $"{way.questName}\n{wish}"),
            (_, Invitation invitation) => new("note-mint", invitation.questName, NeedsOf(invitation.scene) + words),
            (IItemReceiver { Wanted: { } thing }, ScriptedQuest errand) =>
                new("note", errand.questName, isDone ? "1/1" + Tick : WhereTo(quest, thing) ?? words, thing),
            (_, ScriptedQuest { type: ScriptedQuestType.SellItem } errand) => new("note", errand.questName, told),
            (_, ScriptedQuest { buyHouseData: not null } goal) => new("note-butter", goal.questName, $"{FiguresOf(goal, isDone)}\n{wish}"),
            (_, ScriptedQuest { moneyNeed: > 0 } goal) => new("note-butter", goal.questName, $"{FiguresOf(goal, isDone)}\n{wish}"),
            (_, ScriptedQuest { type: ScriptedQuestType.NikahWithBachelor } goal) when Romance.Asking is { } man =>
                new("note-butter", goal.questName, QuestTexts.AsksFirst.GetText(man.Actor.Name)),
            (_, ScriptedQuest goal) => new("note-butter", goal.questName, told),
            _ => throw new ArgumentOutOfRangeException(nameof(quest), quest, null),
        };
    }

    /// <summary>Creates the note for a quest that asks for items, with the number of those already delivered.</summary>
    private static QuestNote OfThing(string paper, ItemQuestInstance wanted, string words, bool isDone)
    {
        if (wanted.Target is { } thing) words = WhereTo(wanted, thing) ?? words;
        int brought = isDone ? wanted.Count : wanted.Count - wanted.CountLeft;
        return new QuestNote(paper, wanted.Title, $"{brought}/{wanted.Count}{(isDone ? Tick : Gap + words)}", wanted.Target);
    }

    /// <summary>Says how many of the items are in the bag and who waits for them. Null if there are none.</summary>
    private static string? WhereTo(IQuestInstance quest, ItemData thing) =>
        SystemLocator.InventorySystem.CountInBag(thing) is > 0 and var count && quest.Holder is { } holder
            ? QuestTexts.InBag.GetText($"{count}", holder.Name)
            : null;

    /// <summary>Returns the day of an appointment and its possible times, such as the morning.</summary>
    private static string DayOf(AppointmentQuest date)
    {
        string day = Weekday.Sun.GetWeekdayLabel();
        if (date.dayTime == AppointmentQuest.AnyTime) return QuestTexts.AnyTime.GetText(day);

        IEnumerable<DayPhase> times = Enum.GetValues<DayPhase>().Where(phase => phase.IsIn(date.dayTime));
        return $"{day} {string.Join(", ", times.Select(LabelExtensions.GetDayPhaseLabel))}";
    }

    /// <summary>
    /// Returns a line with the stats that a cutscene requires and the player character's own. Empty if it requires none.
    /// </summary>
    private static string NeedsOf(CutsceneGraph scene)
    {
        if (!scene.HasStatRequirement) return "";

        IEnumerable<string> needs =
            from stat in Enum.GetValues<StatType>()
            let level = scene.GetRequiredLevel(stat)
            where level > 0
            select FigureOf(stat.GetStatSpriteTag(), GLOBAL.Player.GetStatLevel(stat).level, level);
        return $"{QuestTexts.Helps.GetText(string.Join(Gap, needs))}\n";
    }

    private static string FigureOf(string sign, int has, int needs) => $"{sign} {UITheme.Number(has)}/{UITheme.Number(needs)}";

    /// <summary>
    /// Returns how much the player has of everything the quest requires, even if it is more than enough. For a finished quest,
    /// the required amounts are shown, since the money has been spent.
    /// </summary>
    private static string FiguresOf(ScriptedQuest goal, bool isDone)
    {
        List<string> figures = [];
        IPlayerActor she = GLOBAL.Player;
        if (goal.moneyNeed > 0) Add(Currency.Money.CurrencySpriteTag(), Money, goal.moneyNeed);
        if (goal.buyHouseData is { } asked)
        {
            Add(Currency.Money.CurrencySpriteTag(), Money, asked.moneyCount);
            foreach (StatReq stat in asked.statReq) Add(stat.type.GetStatSpriteTag(), she.GetStatLevel(stat.type).level, stat.level);
            foreach (SkillReq skill in asked.skillReq) Add(skill.type.SkillSpriteTag(), she.GetSkillLevel(skill.type).level, skill.level);
        }
        return string.Join(Gap, figures) + (isDone ? Tick : "");

        void Add(string sign, int has, int needs) => figures.Add(FigureOf(sign, isDone ? needs : has, needs));
    }
}
