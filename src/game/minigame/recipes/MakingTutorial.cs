namespace minigame;

/// <summary>Settings of a tutorial in which the player makes an item, and tries again after a failure.</summary>
/// <param name="OnDone">Called when the mini-game has closed.</param>
/// <param name="FailureText">Message after a failure, or null for the default one.</param>
public sealed record MakingTutorial(Action OnDone, string? FailureText = null);
