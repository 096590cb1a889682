namespace minigame;

/// <summary>What talks ask of whoever shows the work that there is.</summary>
public interface IWorkPanels
{
    void OpenWorkShop(WorkShopData place);
}
