namespace core;

/// <summary>One system's part of a save.</summary>
public sealed record SystemData(string name, object data);
