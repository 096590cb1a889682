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
/// <param name="Background">The background. Its color shows the kind of quest.</param>
/// <param name="Title">The item to bring, the place to go to, or the name of the quest.</param>
/// <param name="Text">The progress, and a text of the villager who gives the quest.</param>
/// <param name="ItemData">The item to bring, or null.</param>
internal sealed record QuestNoteContent(string Background, string Title, string Text, ItemData? ItemData = null)
{
    // Between numbers on the same line.
    private const string Separator = "   ";

    private const string ClockIcon = "<sprite=9>", CheckMark = " <sprite=16>";

    private static int Money => GLOBAL.Player.GetCurrency(Currency.Money);

    /// <summary>Creates the note for a quest.</summary>
    /// <param name="quest">The quest to describe.</param>
    /// <param name="isDone">Whether the quest is finished. The text is then shorter, to leave space for the claim button.</param>
    public static QuestNoteContent Create(IQuestInstance quest, bool isDone)
    {
        string description = quest.Data.questDescription;
        string descriptionUntilDone = isDone ? "" : description;
        string descriptionOrCheckMark = isDone ? CheckMark : description;
        return (quest, quest.Data) switch
        {
            (AntagonistQuestInstance demand, _) => CreateForItem("note-sky", demand, descriptionUntilDone, isDone),
            (ItemQuestInstance request, _) => CreateForItem("note", request, descriptionUntilDone, isDone),
            (_, AppointmentQuest appointment) =>
                new("note-rose", appointment.scene.Name, $"{ClockIcon} {GetAppointmentTime(appointment)}\n{descriptionUntilDone}"),
            (_, MoveSceneQuest visit) => new("note-mint", visit.target.Name, $"{visit.questName}\n{descriptionUntilDone}"),
            (_, Invitation invitation) => new("note-mint", invitation.questName, GetRequiredStats(invitation.scene) + description),
            (IItemReceiver { RequestedItem: { } itemData }, ScriptedQuest errand) =>
                new("note", errand.questName, isDone ? "1/1" + CheckMark : GetBagText(quest, itemData) ?? description, itemData),
            (_, ScriptedQuest { type: ScriptedQuestType.SellItem } errand) => new("note", errand.questName, descriptionOrCheckMark),
            (_, ScriptedQuest { buyHouseData: not null } goal) =>
                new("note-butter", goal.questName, $"{GetProgress(goal, isDone)}\n{descriptionUntilDone}"),
            (_, ScriptedQuest { moneyNeed: > 0 } goal) =>
                new("note-butter", goal.questName, $"{GetProgress(goal, isDone)}\n{descriptionUntilDone}"),
            (_, ScriptedQuest { type: ScriptedQuestType.NikahWithBachelor } goal) when Romance.WaitingRival is { } bachelor =>
                new("note-butter", goal.questName, QuestTexts.WantsToTalkFirst.GetText(bachelor.Actor.Name)),
            (_, ScriptedQuest goal) => new("note-butter", goal.questName, descriptionOrCheckMark),
            _ => throw new ArgumentOutOfRangeException(nameof(quest), quest, null),
        };
    }

    /// <summary>Creates the note for a quest that asks for items, with the number of those already delivered.</summary>
    private static QuestNoteContent CreateForItem(string background, ItemQuestInstance quest, string text, bool isDone)
    {
        if (quest.Target is { } itemData) text = GetBagText(quest, itemData) ?? text;
        string progress = isDone
            ? $"{quest.Count}/{quest.Count}{CheckMark}"
            : $"{quest.Count - quest.CountLeft}/{quest.Count}{Separator}{text}";
        return new QuestNoteContent(background, quest.Title, progress, quest.Target);
    }

    /// <summary>Says how many of the items are in the bag and who waits for them. Null if there are none.</summary>
    private static string? GetBagText(IQuestInstance quest, ItemData itemData) =>
        SystemLocator.InventorySystem.CountInBag(itemData) is > 0 and var count && quest.Holder is { } holder
            ? QuestTexts.InBag.GetText($"{count}", holder.Name)
            : null;

    /// <summary>Returns the day of an appointment, which is always a Sunday, and its possible times, such as the morning.</summary>
    private static string GetAppointmentTime(AppointmentQuest appointment)
    {
        string day = Weekday.Sun.GetWeekdayLabel();
        if (appointment.dayTime == AppointmentQuest.AnyTime) return QuestTexts.AnyTime.GetText(day);

        IEnumerable<DayPhase> times = Enum.GetValues<DayPhase>().Where(phase => phase.IsIn(appointment.dayTime));
        return $"{day} {string.Join(", ", times.Select(LabelExtensions.GetDayPhaseLabel))}";
    }

    /// <summary>
    /// Returns a line with the stats that a cutscene requires and the player character's own. Empty if it requires none.
    /// </summary>
    private static string GetRequiredStats(CutsceneGraph cutscene)
    {
        if (!cutscene.HasStatRequirement) return "";

        IEnumerable<string> stats =
            from stat in Enum.GetValues<StatType>()
            let level = cutscene.GetRequiredLevel(stat)
            where level > 0
            select FormatProgress(stat.GetStatSpriteTag(), GLOBAL.Player.GetStatLevel(stat).level, level);
        return $"{QuestTexts.WillHelp.GetText(string.Join(Separator, stats))}\n";
    }

    private static string FormatProgress(string icon, int current, int required) =>
        $"{icon} {UITheme.FormatNumber(current)}/{UITheme.FormatNumber(required)}";

    /// <summary>
    /// Returns how much the player has of everything the quest requires, even if it is more than enough. For a finished quest,
    /// the required amounts are shown, since the money has been spent.
    /// </summary>
    private static string GetProgress(ScriptedQuest goal, bool isDone)
    {
        List<string> parts = [];
        IPlayerActor player = GLOBAL.Player;
        if (goal.moneyNeed > 0) Add(Currency.Money.CurrencySpriteTag(), Money, goal.moneyNeed);
        if (goal.buyHouseData is { } houseRequirements)
        {
            Add(Currency.Money.CurrencySpriteTag(), Money, houseRequirements.moneyCount);
            foreach (StatReq stat in houseRequirements.statReq)
            {
                Add(stat.type.GetStatSpriteTag(), player.GetStatLevel(stat.type).level, stat.level);
            }
            foreach (SkillReq skill in houseRequirements.skillReq)
            {
                Add(skill.type.SkillSpriteTag(), player.GetSkillLevel(skill.type).level, skill.level);
            }
        }
        return string.Join(Separator, parts) + (isDone ? CheckMark : "");

        void Add(string icon, int current, int required) => parts.Add(FormatProgress(icon, isDone ? required : current, required));
    }
}
