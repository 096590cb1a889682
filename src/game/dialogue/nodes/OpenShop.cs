using actor;
using core;
using economy;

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
        else if (Target is null) panels.OpenSellShop(Person);
        else panels.OpenShop(Target, Person);
    }
}
