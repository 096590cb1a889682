using core;
using cutscene;
using relation;
using rules;
using time;

namespace quest.tests;

/// <summary>How cutscenes change the clock: they must not take too much of the player's day, or set it back.</summary>
public sealed class CutsceneClockTests(GameFixture game) : IClassFixture<GameFixture>
{
    private const int MaxMinutes = 3 * 60, HalfHoursPerWeek = 7 * 48;

    private readonly HashSet<string> _clockSetBack = [];

    // Steps that set an hour, and whether that was earlier than the latest hour shown before.
    private readonly Dictionary<CutsceneNode, bool> _isSetBack = new(ReferenceEqualityComparer.Instance);

    // All cutscenes that the player may come upon, but for the first one, in which the player character arrives.
    private IEnumerable<CutsceneGraph?> FoundByChance =>
    [
        .. game.Content.All<CutsceneGraph>().Where(static cutscene => cutscene.Script?.NeedsRegistration == false).Skip(1),
        .. from timeline in game.Content.All<RelationEventTimeline>()
           from step in timeline.entries
           select (step.data as RegisterCutscene)?.cutscene,
        .. from quest in game.Content.All<ScriptedQuest>() select quest.cutscene,
    ];

    /// <summary>Only dates on Sundays may take longer. Their invitations say so.</summary>
    [Fact]
    public void No_cutscene_found_by_chance_takes_more_than_three_hours()
    {
        Dictionary<CutsceneGraph, string> tooLong = [];
        BeginAtEachHour(FoundByChance, cutscene =>
        {
            Time start = Time.Now, end = FindLatestHour(cutscene);
            if (start.MinutesUntil(end) > MaxMinutes) tooLong.TryAdd(cutscene, $"{Date.Now.GetWeekday()} {start}-{end}");
        });
        Assert.Empty(tooLong);
    }

    /// <summary>
    /// A cutscene may show an earlier hour only as part of another day: after the screen was cleared, and at whatever hour the
    /// cutscene has begun.
    /// </summary>
    [Fact]
    public void No_cutscene_sets_the_clock_back_because_it_begins_late()
    {
        BeginAtEachHour(FoundByChance, cutscene => FindLatestHour(cutscene));
        foreach (AppointmentQuest date in game.Content.All<AppointmentQuest>())
        {
            BeginAtEachHour([date.cutsceneToPlay], cutscene =>
            {
                if (Date.Now.GetWeekday() == Weekday.Sun && date.dayTime.IsDayTimeInMask()) FindLatestHour(cutscene);
            });
        }
        Assert.True(_clockSetBack.Count == 0, string.Join("\n", _clockSetBack));
    }

    private static void BeginAtEachHour(IEnumerable<CutsceneGraph?> candidates, Action<CutsceneGraph> begin)
    {
        CutsceneGraph[] cutscenes = [.. candidates.OfType<CutsceneGraph>().Where(static cutscene => cutscene.Script!.Places is not [])];
        for (int i = 0; i < HalfHoursPerWeek; i++)
        {
            int halfHour = i % 48;
            var start = new Time(halfHour / 2, halfHour % 2 * 30);
            if (start.IsBefore(Time._6AM)) continue; // cutscenes don't move the clock at night

            SystemLocator.GameClock.Set(start, new Date(1 + i / 48, Month.Jan, 1));
            foreach (CutsceneGraph cutscene in cutscenes.Where(CanBegin)) begin(cutscene);
        }
    }

    /// <summary>Whether the place and the clock allow the cutscene to begin. Other conditions are ignored.</summary>
    private static bool CanBegin(CutsceneGraph cutscene) =>
        cutscene.Script!.Places.Any(static place => place.schedule?.IsOpenNow(out _) != false) && cutscene.Script.Rules.All(CanHold);

    /// <summary>The latest hour shown by the cutscene, over all answers and all earlier events.</summary>
    private Time FindLatestHour(CutsceneGraph cutscene)
    {
        Time start = Time.Now, latest = start;
        bool isScreenCleared = false;
        foreach (Sequence part in cutscene.Script!.Parts.Values) Follow(part);
        SystemLocator.GameClock.Set(start, Date.Now);
        return latest;

        void Follow(CutsceneNode step)
        {
            switch (step)
            {
                case ClearScreen: isScreenCleared = true; break;
                case SetHour { Hour: var hour }:
                    CheckSetHour(step, hour);
                    SetClock(hour);
                    break;
                case SetMinimumHour { Until: var hour }: SetClock(hour.IsAfter(latest) ? hour : latest); break;
                case AdvanceMinutes { Minutes: var minutes }: SetClock(Calendar.AddMinutes(Time.Now, Date.Now, minutes).Time); break;
                case AdvanceTimeGradually { Until: var hour }: SetClock(LaterOf(hour)); break;
                case PlayOtherCutscene { Target: var other }: SetClock(FindLatestHour(other)); break;
                case BranchNode { Outputs: var branches }: FollowBranches(branches); break;
                default:
                    foreach (CutsceneNode inner in step.ChildNodes) Follow(inner);
                    break;
            }
        }

        void FollowBranches(IEnumerable<AllRule> branches)
        {
            foreach (AllRule branch in branches.Where(static branch => branch.Rules.All(CanHold)).ToArray())
            {
                Follow(branch.Step);
                if (branch.Rules.All(DependsOnClock)) return; // no later branch can be taken
            }
        }

        void CheckSetHour(CutsceneNode step, Time hour)
        {
            if (hour == latest) return;

            bool isEarlier = hour.IsBefore(latest);
            bool dependsOnStart = !_isSetBack.TryAdd(step, isEarlier) && _isSetBack[step] != isEarlier;
            if (dependsOnStart || (isEarlier && !isScreenCleared)) _clockSetBack.Add($"{cutscene}, line {step.Line}");
        }

        void SetClock(Time hour)
        {
            if (hour != Time.Now) SystemLocator.GameClock.Set(hour, Date.Now);
            latest = hour.IsAfter(latest) ? hour : latest;
        }
    }

    private static Time LaterOf(Time hour) => hour.IsAfter(Time.Now) ? hour : Time.Now;
    private static bool DependsOnClock(Rule rule) => rule is TimeRule or MinMaxTimeRule;
    private static bool CanHold(Rule rule) => !DependsOnClock(rule) || rule.Evaluate();
}
