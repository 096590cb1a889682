namespace cutscene;

/// <summary>A scene of her story, as authors wrote it down. Whether she has seen it is known by the <see cref="CutsceneSystem"/>.</summary>
public sealed class CutsceneGraph
{
    public required string name { get; init; }
    public required int id { get; init; }

    public override string ToString() => name;
}
