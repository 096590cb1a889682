using actor;
using core;
using economy;
using minigame;
using player;
using userInterface;

namespace dialog;

/// <summary>A shop opens. The talk goes on first: if it ends here, nobody speaks any more when she looks at the goods.</summary>
public sealed class OpenShop : DialogNode
{
    /// <summary>What is sold to her; null when she is the one who sells.</summary>
    public Shop? Target { get; init; }

    /// <summary>Who sells, or buys what she has.</summary>
    public required ActorData Person { get; init; }

    protected override void Execute()
    {
        Next();
        if (SystemLocator.Get<IShopPanels>() is not { } panels) GameLog.Log($"Nobody shows shops yet: that of {Person} stays closed");
        else if (Target is null) panels.OpenSellPanel(Person);
        else panels.OpenShop(Target, Person);
    }
}

/// <summary>She sees what work there is. As with a shop, the talk goes on first.</summary>
public sealed class OpenWork : DialogNode
{
    public required WorkShop Target { get; init; }

    protected override void Execute()
    {
        Next();
        if (SystemLocator.Get<IWorkPanels>() is { } panels) panels.OpenWorkShop(Target);
        else GameLog.Log($"Nobody shows work yet: there is none at {Target}");
    }
}

/// <summary>She can train something now. As with a shop, the talk goes on first.</summary>
public sealed class OpenActivityPanel : DialogNode
{
    public required ActivityType ActivityType { get; init; }

    protected override void Execute()
    {
        Next();
        if (SystemLocator.Get<IActivityPanels>() is { } panels) panels.OpenActivity(ActivityType);
        else GameLog.Log($"Nobody shows trainings yet: {ActivityType} stays closed");
    }
}

/// <summary>A panel opens. As with a shop, the talk goes on first.</summary>
public sealed class OpenPanelNode : DialogNode
{
    public required Type Panel { get; init; }

    protected override void Execute()
    {
        Next();
        UISystem.Panels.Push(Panel);
    }
}
