using actor;
using audio;
using core;
using economy;
using item;
using time;
using userInterface;

namespace screens;

/// <summary>
/// A shop for items: the shopkeeper at the left, and at the right his goods, or what the player can sell. Clothes are sold in
/// <see cref="OutfitShopPanel"/>.
/// </summary>
public sealed class DefaultShopPanel : ShopPanel
{
    private readonly KeeperView _keeper;
    private readonly ServiceArea _serviceArea = new();
    private readonly Element _page;
    private ItemShopFront? _shopFront;
    private SaleList? _saleList;
    private Action? _onTutorialComplete;

    public DefaultShopPanel(UITheme theme) : base(theme)
    {
        _keeper = new KeeperView(theme);
        _page = new ScreenPage { Anchor = Anchor.Bottom, Children = [_keeper, _serviceArea] };
        Children = [theme.CreateBackdrop(), _page, Wallet];
    }

    /// <summary>Whether the player can buy here, but hasn't traded since the shop was opened.</summary>
    public bool WaitsForPurchase => _shopFront is not null && !HasTraded;

    private static InventorySystem PlayerInventory => SystemLocator.InventorySystem;

    public override void Set(Shop shop, ActorData? keeper) => Show(shop, keeper, Ware.GetWares(Economy.GetOffer(shop)));

    /// <summary>Shows what the player can sell. The buyer is null if the shopkeeper is away.</summary>
    public void SetSell(ActorData? buyer)
    {
        SetKeeper(buyer, Stage.Content.All<Shop>().FirstOrDefault(shop => shop.owner == buyer)?.says ?? KeeperLines);
        _keeper.Show(buyer);
        _saleList = new SaleList(Theme, AskToSell, CloseShop) { Width = Length.Fill, Height = Length.Fill };
        _serviceArea.Add(_saleList);
        _saleList.Show(PlayerInventory.BagSlots);
    }

    /// <summary>
    /// Starts a tutorial in which the shop has only one item. When the player has bought it, the panel closes and the callback
    /// runs.
    /// </summary>
    public void SetTutorial(Shop shop, ItemData itemData, Action onComplete)
    {
        _onTutorialComplete = onComplete;
        Show(shop, shop.owner, [new Ware.ItemWare(itemData)]);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Economy.ItemBought += OnItemBought;
        Economy.BuyFailed += OnBuyFailed;
        PlayerInventory.BagFull += OnBagFull;
        // The player may have sold something to make room in the bag.
        Refresh();
        _saleList?.Show(PlayerInventory.BagSlots);
    }

    protected override void OnDisable()
    {
        Economy.ItemBought -= OnItemBought;
        Economy.BuyFailed -= OnBuyFailed;
        PlayerInventory.BagFull -= OnBagFull;
        base.OnDisable();
    }

    protected override void OnUpdate() => _keeper.UpdateText();

    protected override void Refresh()
    {
        base.Refresh();
        _shopFront?.Refresh();
    }

    protected override void Say(string line, Expression expression = Expression.Normal) => _keeper.Say(line, expression);

    private void Show(Shop shop, ActorData? keeper, IReadOnlyList<Ware> wares)
    {
        SetKeeper(keeper, shop.says);
        _keeper.Show(keeper);
        _shopFront = new ItemShopFront(Theme, shop.awning, AskToBuy, CloseShop) { Width = Length.Fill, Height = Length.Fill };
        _serviceArea.Add(_shopFront);
        _shopFront.Show(wares);
        if (keeper is null) _page.Add(CreateSellButton());
        _keeper.Say(shop.says.Welcome(GLOBAL.CurrentDayPhase), _onTutorialComplete is null ? Expression.Normal : Expression.Senang);
    }

    /// <summary>Button for selling while the shopkeeper is away. If he is there, the dialogue with him offers it.</summary>
    private TextButton CreateSellButton() => new(Theme, ShopTexts.SellItems, "bag")
    {
        Name = "sellItems",
        X = 184,
        Y = 920,
        Width = 400,
        Clicked = static () => SystemLocator.Get<IShopPanels>()!.OpenSellPanel(null),
    };

    private void AskToSell(Sale sale)
    {
        IItem item = sale.Slot.Items[0];
        if (item.IsOnlyToolOfType)
        {
            ButtonSound.Error.Play();
            if (KeeperData is not null) Say(item.Data is ToolData { toolType: ToolType.Fisher } ? KeeperLines.onlyRod : ShopTexts.OnlyTool);
            else SystemLocator.UISystem.ShowFeedback(BagTexts.NotForSale, sale.Slot.Icon);
            return;
        }
        string question = ItemDisposal.GetSaleWarning(sale.Slot, sale.Quantity) ?? ShopTexts.ConfirmSell;
        UISystem.GetPopUp<PopUpQuestion>().Set(question, sale.Slot, sale.Quantity, yes: () => Sell(sale), no: null, close: null);
    }

    private void Sell(Sale sale)
    {
        if (!IsRunning) return;

        HasTraded = true;
        ItemDisposal.Sell(sale.Slot, sale.Quantity);
        _saleList!.Show(PlayerInventory.BagSlots);
    }

    private void OnItemBought(ItemData item, ItemQuality quality)
    {
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        // The payment has refreshed the goods before the item was in the bag. A new bag counts as owned only now.
        Refresh();
        if (_onTutorialComplete is not { } onComplete) return;

        _onTutorialComplete = null;
        UISystem.Panels.Pop();
        onComplete();
    }

    private void OnBuyFailed(ItemData item) => SayTooExpensive();
    private void OnBagFull() => _keeper.Say(KeeperLines.full);

    /// <summary>
    /// Closes the shop. If the player has sold something, or has bought nothing, the shopkeeper's last words appear as a notification.
    /// </summary>
    private void CloseShop()
    {
        UISystem.Panels.Pop();
        if (_onTutorialComplete is not null) return;

        bool isSale = _saleList is not null;
        if (isSale && HasTraded) ShowFarewell(KeeperLines.sells);
        if (!isSale && !HasTraded) ShowFarewell(KeeperLines.nothing);
    }
}
