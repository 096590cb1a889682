using System.Collections;
using actor;
using audio;
using core;
using economy;
using environment;
using item;
using outfit;
using userInterface;

namespace screens;

/// <summary>
/// Opens the shops, from their counters and from dialogues: a shopkeeper who is in his shop offers to sell and to buy. Read
/// <see cref="DefaultShopPanel"/> next.
/// </summary>
public sealed class ShopPanels : IGameSystem, IShopPanels
{
    public string Alias => "ShopPanels";

    public IEnumerator Initialize()
    {
        SystemLocator.ActorSystem.TalkStarted += AddShopChoices;
        yield break;
    }

    public void OpenShop(Shop shop, ActorData? keeper)
    {
        if (FindFreeGarment(shop) is { } gift) Open<OutfitShopPanel>(panel => panel.SetTutorial(shop, gift, static () => { }));
        else if (shop.SellsClothes) Open<OutfitShopPanel>(panel => panel.Set(shop, keeper));
        else Open<DefaultShopPanel>(panel => panel.Set(shop, keeper));
    }

    public void OpenTutorial(Shop shop, ItemData itemData, Action onBought) =>
        Open<DefaultShopPanel>(panel => panel.SetTutorial(shop, itemData, onBought));

    public void OpenSellPanel(ActorData? buyer) => Open<DefaultShopPanel>(panel => panel.SetSell(buyer));

    /// <summary>
    /// The shop's free garment, which the player can take once. Null if the shop has none, if the player owns it already, or if there is
    /// no guidance now, see <see cref="AdviceSystem.IsAllowed"/>.
    /// </summary>
    private static CostumeData? FindFreeGarment(Shop shop) =>
        AdviceSystem.IsAllowed && !SystemLocator.CostumeSystem.OwnedCostumes.Contains(shop.gift) ? shop.gift : null;

    private static void Open<T>(Action<T> setUp) where T : ShopPanel
    {
        UISystem.Panels.Push(setUp);
        GLOBAL.SoundLibrary.openWindow.PlaySound();
    }

    private void AddShopChoices(IActor villager)
    {
        IEnumerable<PlaceObject> placeObjects = GLOBAL.CurrentScene.layout?.things ?? [];
        if (placeObjects.FirstOrDefault(placeObject => placeObject.shop?.owner == villager.Data)?.shop is not { } shop) return;

        villager.RegisterChoiceWhenTalk(
            new(ShopTexts.Shopping, () => OpenShop(shop, shop.owner), default),
            new(ShopTexts.SellItems, () => OpenSellPanel(shop.owner), default));
    }
}
