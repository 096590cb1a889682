using System.Collections;
using actor;
using core;
using item;
using localization;
using relation;

namespace economy;

/// <summary>
/// The player's wallet, and all trade: every change of coins and tickets goes through here. Also keeps today's offer of each
/// <see cref="Shop"/>. Prices are in <c>content/items</c>.
/// </summary>
public sealed class EconomySystem : IGameSystem
{
    // The hearts and the results of the shop's rules are part of the key: a change of either brings another offer on the same day.
    private readonly Dictionary<(Shop Shop, int Hearts, string Rules), ShopOffer> _offers = [];
    private CurrencyAmounts _wallet;

    /// <summary>Raised with the new amounts.</summary>
    public event Action<CurrencyAmounts>? WalletChanged;

    /// <summary>
    /// Raised when an item has been paid for. The <see cref="InventorySystem"/> creates it on this event, before any panel is
    /// notified.
    /// </summary>
    public event Action<ItemData, ItemQuality>? ItemBought;

    /// <summary>Raised when the player can't afford an item.</summary>
    public event Action<ItemData>? BuyFailed;

    /// <summary>Raised when an item has been sold. Not used by the game.</summary>
    public event Action<ISellable>? ItemSold;

    public string Alias => "EconomySystem";
    public LocalizeString SavedPartName => LeftOutTexts.Purse;

    public IEnumerator Initialize()
    {
        yield break;
    }

    /// <summary>
    /// Returns today's offer of a shop. Random items are chosen on the first call, and again when the keeper's hearts or the results
    /// of the shop's rules have changed.
    /// </summary>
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

    /// <summary>Adds an amount, or subtracts it if it is negative. Doesn't check that the player has enough.</summary>
    public void AddCurrency(Currency currency, int amount)
    {
        if (currency == Currency.Money) Add(coins: amount);
        else Add(tickets: amount);
        RaiseWalletChanged();
    }

    /// <inheritdoc cref="Price.Pay"/>
    public void Pay(Price price)
    {
        Add(-price.Coin, -price.Ticket);
        RaiseWalletChanged();
    }

    public bool CanAfford(ItemData item) => _wallet.Money >= item.price.Money && _wallet.Ticket >= item.price.Ticket;

    /// <summary>Buys one item, if the player can afford it.</summary>
    public void Buy(ItemData item, ItemQuality quality)
    {
        if (!CanAfford(item))
        {
            BuyFailed.RaiseSafely(item, Stage.Current.Log);
            return;
        }
        Pay(item.price.ToPrice());
        ItemBought.RaiseSafely(item, quality, Stage.Current.Log);
    }

    /// <summary>Sells one item for its <see cref="ISellable.SellPrice"/>, and releases it to the pool.</summary>
    public void Sell(IItem item)
    {
        if (item is not ISellable goods)
        {
            GameLog.Log($"{item.GetType().Name} not ISellable");
            return;
        }
        Add(coins: goods.SellPrice);
        ItemSold.RaiseSafely(goods, Stage.Current.Log);
        RaiseWalletChanged();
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
    public void Load(SavedPart saved) => _wallet = new CurrencyAmounts(saved.ReadAmount("money"), saved.ReadAmount("ticket"));

    private void Add(int coins = 0, int tickets = 0) => _wallet = new CurrencyAmounts(_wallet.Money + coins, _wallet.Ticket + tickets);
    private void RaiseWalletChanged() => WalletChanged.RaiseSafely(_wallet, Stage.Current.Log);

    public sealed record SerializeData(int money, int ticket);
}
