using actor;

namespace economy;

/// <summary>What talks ask of whoever shows the shops.</summary>
public interface IShopPanels
{
    void OpenShop(Shop shop, ActorData keeper);

    /// <summary>She sells what she has.</summary>
    void OpenSellPanel(ActorData buyer);
}
