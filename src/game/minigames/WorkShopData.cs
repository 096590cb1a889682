namespace minigame;

/// <summary>A place where she can find work, as authors wrote it down.</summary>
public sealed class WorkShopData
{
    public required string name { get; init; }

    public override string ToString() => name;
}

/// <summary>What talks ask of whoever shows the work that there is.</summary>
public interface IWorkPanels
{
    void OpenWorkShop(WorkShopData place);
}
