using actor;
using item;

namespace economy;

/// <summary>Opens the shop panels, for dialogues and shop counters.</summary>
public interface IShopPanels
{
    /// <param name="shop">The shop.</param>
    /// <param name="keeper">The shopkeeper, or null if he isn't there.</param>
    void OpenShop(Shop shop, ActorData? keeper);

    /// <summary>Opens a shop that only sells this item, for a tutorial. Closes it and calls back when the player has bought it.</summary>
    void OpenTutorial(Shop shop, ItemData itemData, Action onBought);

    /// <summary>Opens the panel in which the player sells items.</summary>
    /// <param name="buyer">The shopkeeper, or null if he isn't there.</param>
    void OpenSellPanel(ActorData? buyer);
}
