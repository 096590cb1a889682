using core;
using rules;
using time;

namespace cutscene;

/// <summary>Holds if the player has seen a cutscene to its end, or if not.</summary>
public sealed record CutsceneStateRule(CutsceneGraph cutscene, bool isComplete) : Rule
{
    public override bool Evaluate() => SystemLocator.CutsceneSystem.IsComplete(cutscene) == isComplete;
}

/// <summary>Holds if the player has seen at least one of these cutscenes.</summary>
public sealed record AnyCompleteCutscene(IReadOnlyList<CutsceneGraph> targets) : Rule
{
    public override bool Evaluate() => targets.Any(SystemLocator.CutsceneSystem.IsComplete);
}

/// <summary>Holds if the player has seen a cutscene just now, today or yesterday.</summary>
public sealed record CutsceneCompleteRelativeTime(CompleteType completeType, CutsceneGraph target) : Rule
{
    public override bool Evaluate() => SystemLocator.CutsceneSystem.DateCompleted(target) is { } day && completeType switch
    {
        CompleteType.CurrentFrame => SystemLocator.Get<ICutsceneSystem>()?.PlayedThisRun.Contains(target) ?? false,
        CompleteType.Today => day == Date.Now,
        // Compares only the day of the month, so a cutscene that was missed on that day plays a month later.
        CompleteType.Yesterday => day.NextDay().date == Date.Now.date,
        _ => throw new ArgumentOutOfRangeException(nameof(completeType), completeType, null),
    };
}

/// <summary>
/// When the player has seen a cutscene. <see cref="CurrentFrame"/> means at the last arrival at a place: it holds until the next one.
/// </summary>
public enum CompleteType { CurrentFrame, Today, Yesterday }

/// <summary>Holds if the player last saw one of these cutscenes at most this many days ago.</summary>
public sealed record SoonAfterCutscene(IReadOnlyList<CutsceneGraph> targets, int days) : Rule
{
    public override bool Evaluate() => targets.Any(cutscene =>
        SystemLocator.CutsceneSystem.DateCompleted(cutscene) is { } day && Date.Now.GetDayOfStory() <= day.GetDayOfStory() + days);
}

/// <summary>Holds if the player last saw a cutscene at least this many days ago.</summary>
public sealed record DaysAfterCutscene(CutsceneGraph target, int days) : Rule
{
    public override bool Evaluate() =>
        SystemLocator.CutsceneSystem.DateCompleted(target) is { } day && Date.Now.GetDayOfStory() >= day.GetDayOfStory() + days;
}
