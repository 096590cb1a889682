namespace core;

/// <summary>A place of the village.</summary>
public sealed class SceneData;
