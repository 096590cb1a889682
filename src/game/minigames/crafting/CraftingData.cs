namespace minigame;

/// <summary>How crafting plays, as authors wrote it down.</summary>
public sealed record CraftingData : MakingData;
