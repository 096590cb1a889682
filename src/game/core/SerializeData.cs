namespace core;

/// <summary>The data of all systems in a save.</summary>
public sealed record SerializeData(SystemData[] systemData);

/// <summary>The data of one system in a save.</summary>
public sealed record SystemData(string name, object data);
