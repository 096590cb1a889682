using core;
using rules;
using time;

namespace cutscene;

/// <summary>She has seen a scene to its end, or has not yet.</summary>
public sealed record CutsceneStateRule(CutsceneGraph cutscene, bool isComplete) : Rule
{
    public override bool Evaluate() => SystemLocator.CutsceneSystem.IsComplete(cutscene) == isComplete;
}

/// <summary>She has seen at least one of these scenes.</summary>
public sealed record AnyCompleteCutscene(IReadOnlyList<CutsceneGraph> targets) : Rule
{
    public override bool Evaluate() => targets.Any(SystemLocator.CutsceneSystem.IsComplete);
}

/// <summary>She has seen a scene only just now, today or yesterday.</summary>
public sealed record CutsceneCompleteRelativeTime(CompleteType completeType, CutsceneGraph target) : Rule
{
    public override bool Evaluate() => SystemLocator.CutsceneSystem.DateCompleted(target) is { } day && completeType switch
    {
        CompleteType.CurrentFrame => SystemLocator.Get<ICutsceneSystem>()?.PlayedThisRun.Contains(target) ?? false,
        CompleteType.Today => day == Date.Now,
        // The month does not matter: what she has missed on that day comes a month later.
        CompleteType.Yesterday => day.NextDay().date == Date.Now.date,
        _ => throw new ArgumentOutOfRangeException(nameof(completeType), completeType, null),
    };
}

public enum CompleteType { CurrentFrame, Today, Yesterday }

/// <summary>She has last seen one of these scenes no more than so many days ago.</summary>
public sealed record SoonAfterCutscene(IReadOnlyList<CutsceneGraph> targets, int days) : Rule
{
    public override bool Evaluate() => targets.Any(scene =>
        SystemLocator.CutsceneSystem.DateCompleted(scene) is { } day && Date.Now.GetDayOfStory() <= day.GetDayOfStory() + days);
}

/// <summary>She has last seen a scene so many days ago, or longer.</summary>
public sealed record DaysAfterCutscene(CutsceneGraph target, int days) : Rule
{
    public override bool Evaluate() =>
        SystemLocator.CutsceneSystem.DateCompleted(target) is { } day && Date.Now.GetDayOfStory() >= day.GetDayOfStory() + days;
}
