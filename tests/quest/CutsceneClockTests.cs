using core;
using cutscene;
using relation;
using rules;
using rules.tests;
using time;

namespace quest.tests;

/// <summary>How cutscenes change the clock: they must not take too much of the player's day, or set it back.</summary>
public sealed class LostHoursTests(Village village) : IClassFixture<Village>
{
    private const int MostMinutes = 3 * 60, HalfHoursOfWeek = 7 * 48;

    private readonly HashSet<string> _turnedBack = [];

    // Steps that set an hour, and whether that was earlier than the latest hour shown before.
    private readonly Dictionary<CutsceneNode, bool> _goesBack = new(ReferenceEqualityComparer.Instance);

    // All cutscenes that the player may come upon, but for the first one, in which the player character arrives.
    private IEnumerable<CutsceneGraph?> FoundByChance =>
    [
        .. village.Content.All<CutsceneGraph>().Where(static scene => scene.Script?.WaitsForCall == false).Skip(1),
        .. from man in village.Content.All<RelationEventTimeline>()
           from step in man.entries
           select (step.data as RegisterCutscene)?.cutscene,
        .. from goal in village.Content.All<ScriptedQuest>() select goal.cutscene,
    ];

    /// <summary>Only dates on Sundays may take longer. Their invitations say so.</summary>
    [Fact]
    public void No_cutscene_found_by_chance_takes_more_than_three_hours()
    {
        Dictionary<CutsceneGraph, string> greedy = [];
        BeginAtEachHour(FoundByChance, scene =>
        {
            Time begun = Time.Now, end = LatestIn(scene);
            if (begun.MinutesUntil(end) > MostMinutes) greedy.TryAdd(scene, $"{Date.Now.GetWeekday()} {begun}-{end}");
        });
        Assert.Empty(greedy);
    }

    /// <summary>
    /// A cutscene may show an earlier hour only as part of another day: after the screen was cleared, and at whatever hour the
    /// cutscene has begun.
    /// </summary>
    [Fact]
    public void No_cutscene_sets_the_clock_back_because_it_begins_late()
    {
        BeginAtEachHour(FoundByChance, scene => LatestIn(scene));
        foreach (AppointmentQuest date in village.Content.All<AppointmentQuest>())
        {
            BeginAtEachHour([date.cutsceneToPlay], scene =>
            {
                if (Date.Now.GetWeekday() == Weekday.Sun && date.dayTime.IsDayTimeInMask()) LatestIn(scene);
            });
        }
        Assert.True(_turnedBack.Count == 0, string.Join("\n", _turnedBack));
    }

    private static void BeginAtEachHour(IEnumerable<CutsceneGraph?> all, Action<CutsceneGraph> begin)
    {
        CutsceneGraph[] scenes = [.. all.OfType<CutsceneGraph>().Where(static scene => scene.Script!.Places is not [])];
        for (int i = 0; i < HalfHoursOfWeek; i++)
        {
            var begun = new Time(i % 48 / 2, i % 2 * 30);
            if (begun.IsBefore(Time._6AM)) continue; // cutscenes don't move the clock at night

            SystemLocator.GameClock.Set(begun, new Date(1 + i / 48, Month.Jan, 1));
            foreach (CutsceneGraph scene in scenes.Where(CanBegin)) begin(scene);
        }
    }

    /// <summary>Whether the place and the clock allow the cutscene to begin. Other conditions are ignored.</summary>
    private static bool CanBegin(CutsceneGraph scene) =>
        scene.Script!.Places.Any(static place => place.schedule?.IsOpenNow(out _) != false) && scene.Script.Rules.All(MayHold);

    /// <summary>The latest hour shown by the cutscene, over all answers and all earlier events.</summary>
    private Time LatestIn(CutsceneGraph scene)
    {
        Time begun = Time.Now, latest = begun;
        bool isSeen = false;
        foreach (Sequence part in scene.Script!.Parts.Values) Follow(part);
        SystemLocator.GameClock.Set(begun, Date.Now);
        return latest;

        void Follow(CutsceneNode step)
        {
            switch (step)
            {
                case ClearScreen: isSeen = true; break;
                case SetHour { Hour: var hour }: Turn(step, hour); Show(hour); break;
                case LetHoursPass { Until: var hour }: Show(hour.IsAfter(latest) ? hour : latest); break;
                case LetMinutesPass { Minutes: var minutes }: Show(Calendar.Later(Time.Now, Date.Now, minutes).Time); break;
                case LetTimePass { Until: var hour }: Show(Later(hour)); break;
                case PlayOtherCutscene { Target: var other }: Show(LatestIn(other)); break;
                case BranchNode { Outputs: var ways }: Choose(ways); break;
                default:
                    foreach (CutsceneNode inner in step.ChildNodes) Follow(inner);
                    break;
            }
        }

        void Choose(IEnumerable<AllRule> ways)
        {
            foreach (AllRule way in ways.Where(static way => way.Rules.All(MayHold)).ToArray())
            {
                Follow(way.Step);
                if (way.Rules.All(AsksClock)) return; // no later branch can be taken
            }
        }

        void Turn(CutsceneNode step, Time hour)
        {
            if (hour == latest) return;

            bool isEarlier = hour.IsBefore(latest), isForAll = _goesBack.TryAdd(step, isEarlier) || _goesBack[step] == isEarlier;
            if (!isForAll || (isEarlier && !isSeen)) _turnedBack.Add($"{scene}, line {step.Line}");
        }

        void Show(Time hour)
        {
            if (hour != Time.Now) SystemLocator.GameClock.Set(hour, Date.Now);
            latest = hour.IsAfter(latest) ? hour : latest;
        }
    }

    private static Time Later(Time hour) => hour.IsAfter(Time.Now) ? hour : Time.Now;
    private static bool AsksClock(Rule rule) => rule is TimeRule or MinMaxTimeRule;
    private static bool MayHold(Rule rule) => !AsksClock(rule) || rule.Evaluate();
}
