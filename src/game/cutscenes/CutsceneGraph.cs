namespace cutscene;

/// <summary>A scene of her story, as authors wrote it down. The <see cref="CutsceneSystem"/> knows whether she has seen it.</summary>
public sealed class CutsceneGraph
{
    public required string name { get; init; }
    public required int id { get; init; }

    public override string ToString() => name;
}
