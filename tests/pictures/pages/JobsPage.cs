using minigame;
using userInterface;

namespace pictures;

/// <summary>The panel with the jobs of a place.</summary>
internal sealed class JobsPage(string place) : Component
{
    protected override void OnCreate() => UISystem.Panels.Push<WorkShopPanel>(panel => panel.Set(Stage.Content.Get<WorkShop>(place)));
    protected override void OnDisable() => UISystem.Panels.PopAll();
}
