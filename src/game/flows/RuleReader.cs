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
/// <c>content/talks/README.md</c>.
/// </summary>
public static class RuleWords
{
    private const WeekdayFlags EveryDay = (WeekdayFlags)127;
    private static readonly Time s_firstMinute = new(0, 0), s_lastMinute = new(23, 59);

    private static readonly Sentences<Rule> s_sentences = new("condition",
    [
        ("morning", static _ => new TimeRule(DayPhase.Morning)),
        ("noon", static _ => new TimeRule(DayPhase.Noon)),
        ("afternoon", static _ => new TimeRule(DayPhase.Afternoon)),
        ("evening", static _ => new TimeRule(DayPhase.Evening)),
        ("at TIME", static said => Between(EveryDay, said.Get<Time>(0), said.Get<Time>(0))),
        ("from TIME to TIME", static said => Between(EveryDay, said.Get<Time>(0), said.Get<Time>(1))),
        ("from 27 MONTH", static said => new DateRule(DateOf(said), useAsMinimal: true)),
        ("after 27 MONTH", static said => new DayReachedRule(DateOf(said))),
        ("on 27 MONTH year 2", static said => new DateRule(DateOf(said) with { year = said.Get<int>(2) }, useAsMinimal: false)),
        ("on 27 MONTH", static said => new DateRule(DateOf(said), useAsMinimal: false)),
        ("on DAYS TIME-TIME", static said => Between(said.Get<WeekdayFlags>(0), said.Get<Time>(1), said.Get<Time>(2))),
        ("on DAYS", static said => Between(said.Get<WeekdayFlags>(0), s_firstMinute, s_lastMinute)),

        ("in PLACE", static said => new PlaceRule(said.Get<SceneData>(0))),
        ("not in PLACE", static said => new PlaceRule(said.Get<SceneData>(0), isThere: false)),
        ("PERSON in PLACE", static said => new ActorSceneRule(said.Get<ActorSearcher>(0), said.Get<SceneData>(1))),
        ("PERSON not here", static said => new ActorElsewhereRule(said.Get<ActorSearcher>(0))),
        ("beauty 1", static said => new StatRule(StatType.Beauty, said.Get<int>(0))),
        ("fitness 1", static said => new StatRule(StatType.Fitness, said.Get<int>(0))),
        ("communication 1", static said => new StatRule(StatType.Communication, said.Get<int>(0))),
        ("intelligence 1", static said => new StatRule(StatType.Intelligence, said.Get<int>(0))),
        ("fishing 1", static said => new SkillRule(SkillType.Fishing, said.Get<int>(0))),
        ("gardening 1", static said => new SkillRule(SkillType.Gardening, said.Get<int>(0))),
        ("cooking 1", static said => new SkillRule(SkillType.Cooking, said.Get<int>(0))),
        ("crafting 1", static said => new SkillRule(SkillType.Crafting, said.Get<int>(0))),
        ("has 4 ITEM", static said => new ThingRule(said.Get<ItemData>(1), said.Get<int>(0))),
        ("has ITEM", static said => new ThingRule(said.Get<ItemData>(0))),
        ("lacks 4 ITEM", static said => new ThingRule(said.Get<ItemData>(1), said.Get<int>(0), has: false)),
        ("lacks ITEM", static said => new ThingRule(said.Get<ItemData>(0), has: false)),
        ("can pay for ITEM", static said => new PurseRule(said.Get<ItemData>(0))),
        ("carries no ITEM", static said => new CarriedRule(said.Get<ItemData>(0), isCarried: false)),
        ("carries ITEM", static said => new CarriedRule(said.Get<ItemData>(0))),
        ("dressed for PERSON 4+", static said => Dressed(said, IntComparison.MoreOrEqual)),
        .. InEachWay("dressed for PERSON = 4", Dressed),

        .. InEachWay("fact FACT = 1", static (said, way) => new FactRule(said.Get<FactValue>(0), way, said.Get<int>(1))),
        ("quest QUEST not done", static said => new QuestStateRule(said.Get<QuestData>(0), complete: false)),
        ("quest QUEST begun", static said => new QuestBegun(said.Get<QuestData>(0))),
        ("quest QUEST done", static said => new QuestStateRule(said.Get<QuestData>(0), complete: true)),
        ("3 days after SCENE", static said => new DaysAfterCutscene(said.Get<CutsceneGraph>(1), said.Get<int>(0))),
        ("within 7 days after SCENE", static said => new SoonAfterCutscene([.. said.GetAll<CutsceneGraph>(1)], said.Get<int>(0))),
        ("just seen SCENE", static said => new CutsceneCompleteRelativeTime(CompleteType.CurrentFrame, said.Get<CutsceneGraph>(0))),
        ("seen SCENE today", static said => new CutsceneCompleteRelativeTime(CompleteType.Today, said.Get<CutsceneGraph>(0))),
        ("seen SCENE yesterday", static said => new CutsceneCompleteRelativeTime(CompleteType.Yesterday, said.Get<CutsceneGraph>(0))),
        ("seen SCENE or SCENE", static said => new AnyCompleteCutscene([.. said.GetAll<CutsceneGraph>(0), said.Get<CutsceneGraph>(1)])),
        ("seen SCENE", static said => new CutsceneStateRule(said.Get<CutsceneGraph>(0), isComplete: true)),
        ("not seen SCENE", static said => new CutsceneStateRule(said.Get<CutsceneGraph>(0), isComplete: false)),

        ("hearts PERSON 1+", static said => new ActorRelationRule(said.Villager(0), said.Get<int>(1))),
        ("hearts PERSON 1", static said => new ActorRelationRule(said.Villager(0), said.Get<int>(1), said.Get<int>(1))),
        ("points PERSON 5+", static said => new ActorPointsRule(said.Villager(0), said.Get<int>(1))),
        ("best bachelor PERSON", static said => new ActorFinder(said.Get<ActorData>(0), new ActorSearcher(ActorSearcherType.BestBachelor))),
        ("second bachelor PERSON", static said =>
            new ActorFinder(said.Get<ActorData>(0), new ActorSearcher(ActorSearcherType.Best2ndBachelor))),
        ("third bachelor PERSON", static said =>
            new ActorFinder(said.Get<ActorData>(0), new ActorSearcher(ActorSearcherType.Best3rdBachelor))),
        ("engaged", static _ => new EngagedRule()),
        ("engaged for 1 day", static said => new EngagedRule(said.Get<int>(0))),
        ("engaged for 2 days", static said => new EngagedRule(said.Get<int>(0))),
        ("wedding planned or engaged for 5 days", static said => new WeddingPlannedRule(said.Get<int>(0))),
        ("wedding near or engaged for 5 days", static said => new WeddingNearRule(said.Get<int>(0))),
        ("wedding on Sunday", static _ => new WeddingOnSundayRule()),
        ("no wedding on Sunday", static _ => new WeddingOnSundayRule(isPlanned: false)),
        ("left PERSON last", static said => new LeftLastRule(said.Get<ActorData>(0))),
        ("kept PERSON waiting", static said => new KeptWaitingRule(said.Get<ActorData>(0))),
        ("given ITEM", static said => new GivenRule(said.Get<ItemData>(0))),
        ("EVENT with PERSON", static said => new BachelorEventCompleteRule(said.Get<ActorSearcher>(1), said.Get<BachelorEvent>(0))),
    ]);

    public static Rule Parse(string text, ContentNames names) => s_sentences.Read(text, names);

    private static CostumePointRule Dressed(Said said, IntComparison logic) => new(said.Get<CostumePoint>(0), logic, said.Get<int>(1));

    /// <summary>Creates a sentence for each comparison operator, from an example with an equals sign.</summary>
    private static IEnumerable<(string, Func<Said, Rule>)> InEachWay(string example, Func<Said, IntComparison, Rule> read) =>
        from way in Enum.GetValues<IntComparison>()
        select (example.Replace("=", TextFormat.Symbol(way)), new Func<Said, Rule>(said => read(said, way)));

    private static MinMaxTimeRule Between(WeekdayFlags days, Time first, Time last) =>
        first.IsAtOrBefore(last)
            ? new MinMaxTimeRule(days, first, last)
            : throw new FormatException($"{last} comes before {first}: no time reaches past midnight");

    /// <summary>Reads a date in the first year.</summary>
    private static Date DateOf(Said said)
    {
        var date = new Date(said.Get<int>(0), said.Get<Month>(1), year: 1);
        return date.Exists() ? date : throw new FormatException($"there is no {date.date} {date.month}");
    }
}
