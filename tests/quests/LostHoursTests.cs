using core;
using cutscene;
using relation;
using rules;
using rules.tests;
using time;

namespace quest.tests;

/// <summary>What she has seen has happened, and is as long as it was. She may have had other plans for those hours.</summary>
public sealed class LostHoursTests(Village village) : IClassFixture<Village>
{
    private const int MostMinutes = 3 * 60, HalfHoursOfWeek = 7 * 48;

    private readonly HashSet<string> _turnedBack = [];

    // Whether it gets earlier there.
    private readonly Dictionary<CutsceneNode, bool> _anotherDays = new(ReferenceEqualityComparer.Instance);

    // With the first one she arrives.
    private IEnumerable<CutsceneGraph?> ComeUpon =>
    [
        .. village.Content.All<CutsceneGraph>().Where(static scene => scene.Script?.WaitsForCall == false).Skip(1),
        .. from man in village.Content.All<RelationEventTimeline>()
           from step in man.entries
           select (step.data as RegisterCutscene)?.cutscene,
        .. from goal in village.Content.All<ScriptedQuest>() select goal.cutscene,
    ];

    /// <summary>Only who asks her out for a Sunday may keep her longer, and says so.</summary>
    [Fact]
    public void No_scene_that_she_comes_upon_takes_more_than_three_hours()
    {
        Dictionary<CutsceneGraph, string> greedy = [];
        BeginAtEachHour(ComeUpon, scene =>
        {
            Time begun = Time.Now, end = LatestIn(scene);
            if (begun.MinutesUntil(end) > MostMinutes) greedy.TryAdd(scene, $"{Date.Now.GetWeekday()} {begun}-{end}");
        });
        Assert.Empty(greedy);
    }

    /// <summary>Where it gets earlier it is another day, and that for everybody.</summary>
    [Fact]
    public void No_scene_turns_the_clock_back_because_she_comes_late()
    {
        BeginAtEachHour(ComeUpon, scene => LatestIn(scene));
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
            if (begun.IsBefore(Time._6AM)) continue; // no scene moves the clock before she has slept

            SystemLocator.GameClock.Set(begun, new Date(1 + i / 48, Month.Jan, 1));
            foreach (CutsceneGraph scene in scenes.Where(CanBegin)) begin(scene);
        }
    }

    /// <summary>As far as the place and the clock are asked.</summary>
    private static bool CanBegin(CutsceneGraph scene) =>
        scene.Script!.Places.Any(static place => place.schedule?.IsOpenNow(out _) != false) && scene.Script.Rules.All(MayHold);

    /// <summary>The latest hour that it shows, whatever she answers and whatever has happened before.</summary>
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
                    foreach (CutsceneNode inner in step.Inner) Follow(inner);
                    break;
            }
        }

        void Choose(IEnumerable<AllRule> ways)
        {
            foreach (AllRule way in ways.Where(static way => way.Rules.All(MayHold)).ToArray())
            {
                Follow(way.Step);
                if (way.Rules.All(AsksClock)) return; // and nothing else comes in its place
            }
        }

        void Turn(CutsceneNode step, Time hour)
        {
            if (hour == latest) return;

            bool isEarlier = hour.IsBefore(latest), isForAll = _anotherDays.TryAdd(step, isEarlier) || _anotherDays[step] == isEarlier;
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
