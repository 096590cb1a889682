using actor;
using item;

namespace economy;

/// <summary>Opens the shop panels, for dialogues and shop counters.</summary>
public interface IShopPanels
{
    /// <summary>Opens the panel in which the player buys items. The keeper is null if he isn't there.</summary>
    void OpenShop(Shop shop, ActorData? keeper);

    /// <summary>Opens a shop that only sells this item, for a tutorial. Closes it and calls back when the player has bought it.</summary>
    void OpenTutorial(Shop shop, ItemData itemData, Action onBought);

    /// <summary>Opens the panel in which the player sells items. The buyer is the shopkeeper, or null if he isn't there.</summary>
    void OpenSellPanel(ActorData? buyer);
}
