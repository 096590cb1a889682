namespace minigame;

/// <summary>A place where she can find work, as authors wrote it down, with its jobs in the order in which she sees them.</summary>
public sealed class WorkShop
{
    public required string name { get; init; }
    public required IReadOnlyList<Work> works { get; init; }

    public override string ToString() => name;
}

/// <summary>What talks ask of whoever shows the work that there is.</summary>
public interface IWorkPanels
{
    void OpenWorkShop(WorkShop place);
}
