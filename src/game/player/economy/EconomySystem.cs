using System.Collections;
using actor;
using core;
using item;
using localization;
using relation;

namespace economy;

/// <summary>
/// Her purse, and all trade in the village: every coin that she wins or spends goes through here. It also keeps what each
/// <see cref="Shop"/> has for her today. What a thing costs stands with it in <c>content/items</c>.
/// </summary>
public sealed class EconomySystem : IGameSystem
{
    // Somebody who gets another heart in the middle of a day, or has become good enough for something, is shown it at once.
    private readonly Dictionary<(Shop Shop, int Hearts, string Rules), ShopOffer> _offers = [];
    private CurrencyAmounts _wallet;

    /// <summary>Gives what she has now.</summary>
    public event Action<CurrencyAmounts>? WalletChanged;

    /// <summary>
    /// She has paid for one piece. It is not there yet: the <see cref="InventorySystem"/> makes it, which hears of it before any panel.
    /// </summary>
    public event Action<ItemData, ItemQuality>? ItemBought;

    /// <summary>She wanted it, but has too little.</summary>
    public event Action<ItemData>? BuyFailed;
    public event Action<ISellable>? ItemSold;

    public string Alias => "EconomySystem";
    public LocalizeString Keeps => LeftOutTexts.Purse;

    public IEnumerator Initialize()
    {
        yield break;
    }

    /// <summary>What she finds in this shop today. It is put out when somebody first asks.</summary>
    public ShopOffer GetOffer(Shop shop)
    {
        int hearts = SystemLocator.ActorSystem.FindActor(shop.owner)?.GetLevel().level ?? 0;
        string rules = string.Concat(shop.entries.Select(static entry => entry.rule?.Evaluate() == true ? '1' : '0'));
        if (!_offers.TryGetValue((shop, hearts, rules), out ShopOffer? offer))
        {
            _offers[(shop, hearts, rules)] = offer = new ShopOffer(shop, hearts);
        }
        return offer;
    }

    public int GetCurrency(Currency currency) => _wallet.Get(currency);

    /// <summary>Gives it to her, or takes it when it is below 0. Whoever takes has asked before whether she has so much.</summary>
    public void AddCurrency(Currency currency, int amount)
    {
        if (currency == Currency.Money) Add(coins: amount);
        else Add(tickets: amount);
        TellWallet();
    }

    /// <inheritdoc cref="Price.Pay"/>
    public void Pay(Price price)
    {
        Add(-price.Coin, -price.Ticket);
        TellWallet();
    }

    public bool CanAfford(ItemData item) => _wallet.Money >= item.price.Money && _wallet.Ticket >= item.price.Ticket;

    /// <summary>Buys one piece, if she has enough.</summary>
    public void Buy(ItemData item, ItemQuality quality)
    {
        if (!CanAfford(item))
        {
            BuyFailed.Tell(item, Stage.Current.Log);
            return;
        }
        Pay(new Price(item.price.Money, item.price.Ticket));
        ItemBought.Tell(item, quality, Stage.Current.Log);
    }

    /// <summary>Sells one piece for its <see cref="ISellable.SellPrice"/>. It is gone afterwards.</summary>
    public void Sell(IItem item)
    {
        if (item is not ISellable goods)
        {
            GameLog.Log($"{item.GetType().Name} not ISellable");
            return;
        }
        Add(coins: goods.SellPrice);
        ItemSold.Tell(goods, Stage.Current.Log);
        TellWallet();
        ItemDatabase.ReleaseItem(item);
    }

    public void NewGame()
    {
        Clear();
        GameEvents.DayStarted += _offers.Clear;
    }

    public void Clear()
    {
        GameEvents.DayStarted -= _offers.Clear;
        _offers.Clear();
        _wallet = default;
    }

    public object Save() => new SerializeData(_wallet.Money, _wallet.Ticket);

    public void Load(SavedPart saved)
    {
        _wallet = new CurrencyAmounts(saved.ReadAmount("money"), saved.ReadAmount("ticket"));
    }

    private void Add(int coins = 0, int tickets = 0) => _wallet = new CurrencyAmounts(_wallet.Money + coins, _wallet.Ticket + tickets);
    private void TellWallet() => WalletChanged.Tell(_wallet, Stage.Current.Log);

    public sealed record SerializeData(int money, int ticket);
}
