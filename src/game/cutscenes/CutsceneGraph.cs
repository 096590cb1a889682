namespace cutscene;

/// <summary>A scene of her story, as authors wrote it down. The <see cref="CutsceneSystem"/> knows whether she has seen it.</summary>
public sealed class CutsceneGraph
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>How it is played; null as long as nobody has staged it.</summary>
    public CutsceneScript? Script { get; internal set; }

    public override string ToString() => name;
}
