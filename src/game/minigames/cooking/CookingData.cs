namespace minigame;

/// <summary>How cooking plays, as authors wrote it down.</summary>
public sealed record CookingData : MakingData;
