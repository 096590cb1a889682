namespace core;

/// <summary>What all systems keep of a game.</summary>
public sealed record SerializeData(SystemData[] systemData);

/// <summary>One system's part of a save.</summary>
public sealed record SystemData(string name, object data);
