namespace minigame;

/// <summary>She makes something in a lesson, and cannot fail.</summary>
/// <param name="OnDone">Runs when she has made it and is back.</param>
/// <param name="Missed">What somebody says when she has to begin anew; null for the usual words.</param>
public sealed record MakingLesson(Action OnDone, string? Missed = null);
