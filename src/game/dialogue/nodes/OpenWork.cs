using core;
using minigame;

namespace dialog;

/// <summary>She sees what work there is. As with a shop, the talk goes on first.</summary>
public sealed class OpenWork : DialogNode
{
    public required WorkShopData Target { get; init; }

    protected override void Execute()
    {
        Next();
        if (SystemLocator.Get<IWorkPanels>() is { } panels) panels.OpenWorkShop(Target);
        else GameLog.Log($"Nobody shows work yet: there is none at {Target}");
    }
}
