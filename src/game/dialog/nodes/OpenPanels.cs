using actor;
using core;
using economy;
using minigame;
using player;
using userInterface;

namespace dialog;

/// <summary>
/// Opens a shop. The dialogue goes on before that: if it ends here, the dialogue box is closed when the shop opens.
/// </summary>
public sealed class OpenShop : DialogNode
{
    /// <summary>The shop, or null to let the player sell items.</summary>
    public Shop? Target { get; init; }

    /// <summary>The villager who sells to the player, or buys from the player.</summary>
    public required ActorData Person { get; init; }

    internal override void Run(Action next)
    {
        next();
        if (SystemLocator.Get<IShopPanels>() is not { } panels) GameLog.Log($"No shop panels are registered for {Person}");
        else if (Target is null) panels.OpenSellPanel(Person);
        else panels.OpenShop(Target, Person);
    }
}

/// <summary>Shows the available work. Like <see cref="OpenShop"/>, lets the dialogue go on before.</summary>
public sealed class OpenWork : DialogNode
{
    public required WorkShop Target { get; init; }

    internal override void Run(Action next)
    {
        next();
        if (SystemLocator.Get<IWorkPanels>() is { } panels) panels.OpenWorkShop(Target);
        else GameLog.Log($"No work panels are registered for {Target}");
    }
}

/// <summary>Opens a training. Like <see cref="OpenShop"/>, lets the dialogue go on before.</summary>
public sealed class OpenActivityPanel : DialogNode
{
    public required ActivityType ActivityType { get; init; }

    internal override void Run(Action next)
    {
        next();
        if (SystemLocator.Get<IActivityPanels>() is { } panels) panels.OpenActivity(ActivityType);
        else GameLog.Log($"No training panels are registered for {ActivityType}");
    }
}

/// <summary>Opens a panel. Like <see cref="OpenShop"/>, lets the dialogue go on before.</summary>
public sealed class OpenPanelNode : DialogNode
{
    public required Type Panel { get; init; }

    internal override void Run(Action next)
    {
        next();
        UISystem.Panels.Push(Panel);
    }
}
