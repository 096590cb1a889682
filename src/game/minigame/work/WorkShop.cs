namespace minigame;

/// <summary>The jobs of a place, as authored in <c>content/workshops</c>, in the order in which they are listed.</summary>
public sealed class WorkShop
{
    public required string name { get; init; }
    public required IReadOnlyList<Work> works { get; init; }

    public override string ToString() => name;
}

/// <summary>Service that opens the list of jobs, for dialogues and for objects in the village.</summary>
public interface IWorkPanels
{
    void OpenWorkShop(WorkShop workShop);
}
