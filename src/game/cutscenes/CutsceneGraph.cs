using time;

namespace cutscene;

/// <summary>A scene of her story, as authors wrote it down.</summary>
public sealed class CutsceneGraph
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>She has seen it to its end.</summary>
    public bool isComplete { get; private set; }
    public Date DateCompleted { get; private set; }

    public void SetComplete(Date date) => (isComplete, DateCompleted) = (true, date);

    /// <summary>Another life begins.</summary>
    public void Reset() => (isComplete, DateCompleted) = (false, default);

    public override string ToString() => name;
}
