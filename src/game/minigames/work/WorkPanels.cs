using System.Collections;
using core;
using userInterface;

namespace minigame;

/// <summary>Shows her the work that there is, also when a talk wants it.</summary>
public sealed class WorkPanels : IGameSystem, IWorkPanels
{
    public string Alias => "WorkPanels";

    public IEnumerator Initialize()
    {
        yield break;
    }

    public void OpenWorkShop(WorkShop place) => UISystem.Panels.Push<WorkShopPanel>(panel => panel.Set(place));
}
