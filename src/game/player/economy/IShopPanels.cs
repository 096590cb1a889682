using actor;
using item;

namespace economy;

/// <summary>What talks and counters ask of whoever shows the shops.</summary>
public interface IShopPanels
{
    /// <param name="shop">What is sold to her.</param>
    /// <param name="keeper">Who serves her, if he is there.</param>
    void OpenShop(Shop shop, ActorData? keeper);

    /// <summary>A lesson: the shop has only this for her. When she has bought it, the panel closes and the lesson goes on.</summary>
    void OpenLesson(Shop shop, ItemData thing, Action onBought);

    /// <summary>She sells what she has.</summary>
    /// <param name="buyer">Who buys it, if he is there.</param>
    void OpenSellPanel(ActorData? buyer);
}
