/*
 * Turns a condition that an author has written as a sentence into a Rule object that the game can
 * evaluate. A static table pairs each example sentence with a function that builds the rule; Parse
 * hands the text to the reader of that table, which supplies the function with the arguments found
 * in the text. Small helpers build the rules that several sentences share, and refuse dates and
 * time spans that make no sense with a FormatException. The table is built once and doesn't change
 * afterwards, so parsing one sentence has no effect on the next.
 */
using actor;
using cutscene;
using environment;
using item;
using outfit;
using player;
using quest;
using relation;
using rules;
using time;
using tovarine.util;

namespace flows;

/// <summary>
/// Parses the conditions that authors write, in dialogues and elsewhere. Add new ones here, and describe them in
/// <c>content/talks/README.md</c>. Numbers and words in capitals stand for arguments.
/// </summary>
public static class RuleReader
{
    /// <summary>
    /// Stands in for the days in sentences that name only a time, such as "at TIME", because
    /// Between needs a set of days as well.
    /// </summary>
    private const WeekdayFlags EveryDay = WeekdayFlags.Mon | WeekdayFlags.Tue | WeekdayFlags.Wed | WeekdayFlags.Thu | WeekdayFlags.Fri
        | WeekdayFlags.Sat | WeekdayFlags.Sun;

    /// <summary>
    /// The reverse case: "on DAYS" names no time, so it passes these two as its span, from 0:00 to
    /// 23:59. They are in ascending order, as Between demands.
    /// </summary>
    private static readonly Time s_firstMinute = new(0, 0), s_lastMinute = new(23, 59);

    /// <summary>
    /// The functions fetch arguments by position, counted from 0 over the numbers and capital words
    /// of the example: in "has 4 ITEM" the number is 0 and the item is 1, but in "has ITEM" the
    /// item is 0. Whoever rewords an example must adjust these indices and the requested types too.
    /// An optional "+" makes a number a lower limit: "hearts PERSON 1+" passes it once, while
    /// "hearts PERSON 1" passes it as both limits, for an exact match. Entries with
    /// ForEachComparison expand into one sentence for each operator.
    /// </summary>
    private static readonly SentenceReader<Rule> s_sentences = new("condition",
    [
        ("morning", static _ => new TimeRule(DayPhase.Morning)),
        ("noon", static _ => new TimeRule(DayPhase.Noon)),
        ("afternoon", static _ => new TimeRule(DayPhase.Afternoon)),
        ("evening", static _ => new TimeRule(DayPhase.Evening)),
        ("at TIME", static args => Between(EveryDay, args.Get<Time>(0), args.Get<Time>(0))),
        ("from TIME to TIME", static args => Between(EveryDay, args.Get<Time>(0), args.Get<Time>(1))),
        ("from 27 MONTH", static args => new DateRule(DateOf(args), useAsMinimal: true)),
        ("after 27 MONTH", static args => new DayReachedRule(DateOf(args))),
        ("on 27 MONTH year 2", static args => new DateRule(DateOf(args) with { year = args.Get<int>(2) }, useAsMinimal: false)),
        ("on 27 MONTH", static args => new DateRule(DateOf(args), useAsMinimal: false)),
        ("on DAYS TIME-TIME", static args => Between(args.Get<WeekdayFlags>(0), args.Get<Time>(1), args.Get<Time>(2))),
        ("on DAYS", static args => Between(args.Get<WeekdayFlags>(0), s_firstMinute, s_lastMinute)),

        ("in PLACE", static args => new PlaceRule(args.Get<SceneData>(0))),
        ("not in PLACE", static args => new PlaceRule(args.Get<SceneData>(0), isInside: false)),
        ("PERSON in PLACE", static args => new ActorSceneRule(args.Get<ActorSearcher>(0), args.Get<SceneData>(1))),
        ("PERSON not here", static args => new ActorElsewhereRule(args.Get<ActorSearcher>(0))),
        ("beauty 1", static args => new StatRule(StatType.Beauty, args.Get<int>(0))),
        ("fitness 1", static args => new StatRule(StatType.Fitness, args.Get<int>(0))),
        ("communication 1", static args => new StatRule(StatType.Communication, args.Get<int>(0))),
        ("intelligence 1", static args => new StatRule(StatType.Intelligence, args.Get<int>(0))),
        ("fishing 1", static args => new SkillRule(SkillType.Fishing, args.Get<int>(0))),
        ("gardening 1", static args => new SkillRule(SkillType.Gardening, args.Get<int>(0))),
        ("cooking 1", static args => new SkillRule(SkillType.Cooking, args.Get<int>(0))),
        ("crafting 1", static args => new SkillRule(SkillType.Crafting, args.Get<int>(0))),
        ("has 4 ITEM", static args => new OwnsItemRule(args.Get<ItemData>(1), args.Get<int>(0))),
        ("has ITEM", static args => new OwnsItemRule(args.Get<ItemData>(0))),
        ("lacks 4 ITEM", static args => new OwnsItemRule(args.Get<ItemData>(1), args.Get<int>(0), has: false)),
        ("lacks ITEM", static args => new OwnsItemRule(args.Get<ItemData>(0), has: false)),
        ("can pay for ITEM", static args => new CanAffordRule(args.Get<ItemData>(0))),
        ("carries no ITEM", static args => new CarriedRule(args.Get<ItemData>(0), isCarried: false)),
        ("carries ITEM", static args => new CarriedRule(args.Get<ItemData>(0))),
        ("dressed for PERSON 4+", static args => Dressed(args, IntComparison.MoreOrEqual)),
        .. ForEachComparison("dressed for PERSON = 4", Dressed),

        .. ForEachComparison("fact FACT = 1",
            static (args, comparison) => new FactRule(args.Get<FactValue>(0), comparison, args.Get<int>(1))),
        ("quest QUEST not done", static args => new QuestStateRule(args.Get<QuestData>(0), complete: false)),
        ("quest QUEST begun", static args => new QuestOfferedRule(args.Get<QuestData>(0))),
        ("quest QUEST done", static args => new QuestStateRule(args.Get<QuestData>(0), complete: true)),
        ("3 days after SCENE", static args => new DaysAfterCutscene(args.Get<CutsceneGraph>(1), args.Get<int>(0))),
        ("within 7 days after SCENE", static args => new SoonAfterCutscene([.. args.GetAll<CutsceneGraph>(1)], args.Get<int>(0))),
        ("just seen SCENE", static args => new CutsceneCompleteRelativeTime(CompleteType.CurrentFrame, args.Get<CutsceneGraph>(0))),
        ("seen SCENE today", static args => new CutsceneCompleteRelativeTime(CompleteType.Today, args.Get<CutsceneGraph>(0))),
        ("seen SCENE yesterday", static args => new CutsceneCompleteRelativeTime(CompleteType.Yesterday, args.Get<CutsceneGraph>(0))),
        ("seen SCENE or SCENE", static args => new AnyCompleteCutscene([.. args.GetAll<CutsceneGraph>(0), args.Get<CutsceneGraph>(1)])),
        ("seen SCENE", static args => new CutsceneStateRule(args.Get<CutsceneGraph>(0), isComplete: true)),
        ("not seen SCENE", static args => new CutsceneStateRule(args.Get<CutsceneGraph>(0), isComplete: false)),

        ("hearts PERSON 1+", static args => new ActorRelationRule(args.Villager(0), args.Get<int>(1))),
        ("hearts PERSON 1", static args => new ActorRelationRule(args.Villager(0), args.Get<int>(1), args.Get<int>(1))),
        ("points PERSON 5+", static args => new ActorPointsRule(args.Villager(0), args.Get<int>(1))),
        ("best bachelor PERSON", static args => new ActorFinder(args.Get<ActorData>(0), new ActorSearcher(ActorSearcherType.BestBachelor))),
        ("second bachelor PERSON", static args =>
            new ActorFinder(args.Get<ActorData>(0), new ActorSearcher(ActorSearcherType.Best2ndBachelor))),
        ("third bachelor PERSON", static args =>
            new ActorFinder(args.Get<ActorData>(0), new ActorSearcher(ActorSearcherType.Best3rdBachelor))),
        ("engaged", static _ => new EngagedRule()),
        ("engaged for 1 day", static args => new EngagedRule(args.Get<int>(0))),
        ("engaged for 2 days", static args => new EngagedRule(args.Get<int>(0))),
        ("wedding planned or engaged for 5 days", static args => new WeddingPlannedRule(args.Get<int>(0))),
        ("wedding near or engaged for 5 days", static args => new WeddingNearRule(args.Get<int>(0))),
        ("wedding on Sunday", static _ => new WeddingOnSundayRule()),
        ("no wedding on Sunday", static _ => new WeddingOnSundayRule(isPlanned: false)),
        ("left PERSON last", static args => new LastBreakUpRule(args.Get<ActorData>(0))),
        ("kept PERSON waiting", static args => new KeptWaitingRule(args.Get<ActorData>(0))),
        ("given ITEM", static args => new LastOfferedItemRule(args.Get<ItemData>(0))),
        ("EVENT with PERSON", static args => new BachelorEventCompleteRule(args.Get<ActorSearcher>(1), args.Get<BachelorEvent>(0))),
    ]);

    /// <summary>
    /// A text can fit a sentence and still be refused, because its function runs checks of its own
    /// while it builds the rule, for example on a day that its month doesn't have.
    /// </summary>
    public static Rule Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    /// <summary>
    /// Argument 0 is read as a CostumePoint, although the examples say PERSON, and argument 1 is
    /// the number to compare with. The operator comes from the caller: "4+" fixes it to
    /// MoreOrEqual, whereas "= 4" goes through ForEachComparison, which takes this method as its
    /// delegate, so the parameters must keep their order.
    /// </summary>
    private static CostumePointRule Dressed(SentenceArguments args, IntComparison logic) =>
        new(args.Get<CostumePoint>(0), logic, args.Get<int>(1));

    /// <summary>Creates a sentence for each comparison operator, from an example with an equals sign.</summary>
    private static IEnumerable<(string, Func<SentenceArguments, Rule>)> ForEachComparison(
        string example, Func<SentenceArguments, IntComparison, Rule> read) =>
        from comparison in Enum.GetValues<IntComparison>()
        select (example.Replace("=", TextFormat.Symbol(comparison)), new Func<SentenceArguments, Rule>(args => read(args, comparison)));

    /// <summary>
    /// Equal times are accepted, which "at TIME" relies on: it passes the same time twice. A span
    /// from 22:00 to 2:00 throws, since 22:00 is not at or before 2:00.
    /// </summary>
    private static MinMaxTimeRule Between(WeekdayFlags days, Time first, Time last) =>
        first.IsAtOrBefore(last)
            ? new MinMaxTimeRule(days, first, last)
            : throw new FormatException($"{last} comes before {first}: no time reaches past midnight");

    /// <summary>Reads a date in the first year.</summary>
    private static Date DateOf(SentenceArguments args)
    {
        // Expects the day as argument 0 and the month as argument 1, so a sentence that uses this
        // method must begin its arguments with these two. "on 27 MONTH year 2" replaces the year
        // afterwards with its argument 2.
        var date = new Date(args.Get<int>(0), args.Get<Month>(1), year: 1);
        // The day arrives as a plain number that knows nothing of its month, so the two are
        // checked together here. The author then gets a message with the wrong day and month when
        // the text is read, instead of a rule with an impossible date.
        return date.IsValid() ? date : throw new FormatException($"there is no {date.date} {date.month}");
    }
}
