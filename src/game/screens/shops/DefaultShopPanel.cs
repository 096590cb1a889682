using actor;
using audio;
using core;
using economy;
using item;
using time;
using userInterface;

namespace screens;

/// <summary>
/// A shop: its keeper at the left, and at the right what he offers her, or what she has for him. Each purchase is asked for,
/// paid once, and thanked for or refused in his own words.
/// </summary>
public sealed class DefaultShopPanel : ContentView
{
    private const float TableX = 728, TableY = 144, TableWidth = 1120, TableHeight = 896;

    private readonly Kit _kit;
    private readonly Purse _purse;
    private readonly Keeper _keeper;
    private readonly Element _screen;
    private ActorData? _person;
    private KeeperLines _says = new();
    private Stall? _stall;
    private SaleTable? _table;
    private Action? _tutorialComplete;
    private bool _hasTraded;

    public DefaultShopPanel(Kit kit)
    {
        _kit = kit;
        _purse = new Purse(kit);
        _keeper = new Keeper(kit);
        _screen = new Element { Anchor = Anchor.Bottom, Width = 1920, Height = 1080, Children = [_keeper] };
        Children = [kit.Shade(), _screen, _purse];
    }

    private static EconomySystem Economy => SystemLocator.EconomySystem;
    private static InventorySystem Hers => SystemLocator.InventorySystem;

    /// <summary>She buys.</summary>
    /// <param name="shop">What there is.</param>
    /// <param name="keeper">Who serves her, if he is there.</param>
    public void Set(Shop shop, ActorData? keeper) => Show(shop, keeper, Ware.In(Economy.GetOffer(shop)));

    /// <summary>She sells what she has to somebody.</summary>
    public void SetSell(ActorData buyer)
    {
        (_person, _says) = (buyer, Stage.Content.All<Shop>().FirstOrDefault(shop => shop.owner == buyer)?.says ?? _says);
        _keeper.Set(buyer);
        _table = new SaleTable(_kit, AskToSell, Leave) { X = TableX, Y = TableY, Width = TableWidth, Height = TableHeight };
        _screen.Add(_table);
        _table.Show(Hers.BagSlots);
    }

    /// <summary>A lesson: a shop has one thing for her, and when she has bought it the panel closes and the lesson goes on.</summary>
    public void SetTutorial(Shop shop, ItemData thing, Action onComplete)
    {
        _tutorialComplete = onComplete;
        Show(shop, shop.owner, [new Ware.Thing(thing)]);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Economy.WalletChanged += OnWalletChanged;
        Economy.ItemBought += OnItemBought;
        Economy.BuyFailed += OnBuyFailed;
        Hers.BagFull += OnBagFull;
        Refresh(); // she may have sold something to make room in her bag
    }

    protected override void OnDisable()
    {
        Economy.WalletChanged -= OnWalletChanged;
        Economy.ItemBought -= OnItemBought;
        Economy.BuyFailed -= OnBuyFailed;
        Hers.BagFull -= OnBagFull;
        base.OnDisable();
    }

    protected override void OnUpdate() => _keeper.GoOn();

    private void Show(Shop shop, ActorData? keeper, IReadOnlyList<Ware> wares)
    {
        (_person, _says) = (keeper, shop.says);
        _keeper.Set(keeper);
        _stall = new Stall(_kit, shop.awning, AskToBuy, Leave) { X = TableX, Y = TableY, Width = TableWidth, Height = TableHeight };
        _screen.Add(_stall);
        _stall.Show(wares);
        _keeper.Say(shop.says.Welcome(GLOBAL.CurrentTime.DayTime()), _tutorialComplete is null ? Expression.Normal : Expression.Senang);
    }

    private void Refresh()
    {
        _purse.Refresh();
        _stall?.Refresh();
    }

    private void AskToBuy(ShopSlot place, Ware ware)
    {
        if (ware.Hearts > 0 || ware.IsHers || !ware.CanAfford)
        {
            ButtonSound.Error.Play();
            place.Shake();
            if (ware.Hearts == 0 && !ware.IsHers) _keeper.Say(_says.poor);
            return;
        }
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        string question = ShopTexts.SureToBuy.GetText(ware.Name, ware.Price);
        UISystem.GetPopUp<PopUpQuestion>().Set(question, yes: () => Buy(ware), no: null, close: null,
            new Subject(_kit, ware.Icon, ware.Name, ware.Description));
    }

    /// <summary>The shop may have closed while she thought about it: then nothing is paid.</summary>
    private void Buy(Ware ware)
    {
        if (!IsRunning || ware.IsHers) return;

        _hasTraded = true;
        _keeper.Say(_says.thanks, Expression.Senang);
        ware.Buy();
    }

    private void AskToSell(Sale sale) => UISystem.GetPopUp<PopUpQuestion>()
        .Set(ShopTexts.SureToSell, sale.Slot, sale.Quantity, yes: () => Sell(sale), no: null, close: null);

    private void Sell(Sale sale)
    {
        if (!IsRunning) return;

        _hasTraded = true;
        Parting.Sell(sale.Slot, sale.Quantity);
        _table!.Show(Hers.BagSlots);
    }

    private void OnWalletChanged(CurrencyAmounts wallet) => Refresh();

    private void OnItemBought(ItemData item, ItemQuality quality)
    {
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        Refresh(); // a bag counts only now that it is hers
        if (_tutorialComplete is not { } complete) return;

        _tutorialComplete = null;
        UISystem.Panels.Pop();
        complete();
    }

    private void OnBuyFailed(ItemData item) => _keeper.Say(_says.poor);
    private void OnBagFull() => _keeper.Say(_says.full);

    /// <summary>What he has to say about that she hears in passing.</summary>
    private void Leave()
    {
        UISystem.Panels.Pop();
        bool isSale = _table is not null;
        string words = isSale ? _says.sells : _says.nothing;
        if (_person is not null && _tutorialComplete is null && isSale == _hasTraded && words.Length > 0)
        {
            SystemLocator.UISystem.Mention(words, _person.RenderData.icon);
        }
    }
}
