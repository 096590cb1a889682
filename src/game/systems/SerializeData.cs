namespace core;

/// <summary>What all systems keep of a game.</summary>
public sealed record SerializeData(SystemData[] systemData);
