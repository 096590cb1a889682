using System.Collections;
using System.Text.Json.Nodes;
using actor;
using core;
using gameEvent;
using item;
using localization;
using relation;

namespace economy;

/// <summary>
/// Her purse, and all trade in the village: every coin that she wins or spends goes through here. What can be bought is
/// told in <see cref="Shop"/>, and what it costs stands with each thing in <c>content/items</c>.
/// </summary>
public sealed class EconomySystem : IGameSystem
{
    private CurrencyAmounts _wallet;

    /// <summary>Gives what she has now.</summary>
    public event Action<CurrencyAmounts>? WalletChanged;

    /// <summary>She has paid for one piece. It is not there yet: whoever keeps her things makes it.</summary>
    public event Action<ItemData, ItemQuality>? ItemBought;

    /// <summary>She wanted it, but has too little.</summary>
    public event Action<ItemData>? BuyFailed;
    public event Action<ISellable>? ItemSold;

    public string Alias => "EconomySystem";
    public LocalizeString Keeps => LeftOutTexts.Purse;

    public IReadOnlyList<Shop> Shops { get; private set; } = [];

    public IEnumerator Initialize()
    {
        Shops = Stage.Current.Content.All<Shop>();
        yield break;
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
        GameEvents.DayStarted += RestockShops;
        SystemLocator.RelationSystem.LevelChanged += RestockShopsOf;
        EVENT.Register<GameplayStartedEvent>(RestockShops); // a loaded game begins in the middle of a day
    }

    public void Clear()
    {
        GameEvents.DayStarted -= RestockShops;
        SystemLocator.RelationSystem.LevelChanged -= RestockShopsOf;
        _wallet = default;
    }

    public object Save() => new SerializeData(_wallet.Money, _wallet.Ticket);

    public void Load(JsonNode data, LeftOut leftOut)
    {
        var saved = new SavedPart(data, Keeps, leftOut);
        _wallet = new CurrencyAmounts(saved.ReadAmount("money", least: 0), saved.ReadAmount("ticket", least: 0));
    }

    private void RestockShops()
    {
        foreach (Shop shop in Shops) Restock(shop);
    }

    /// <summary>He knows her better now, and shows her more.</summary>
    private void RestockShopsOf(IActor keeper)
    {
        foreach (Shop shop in Shops.Where(shop => shop.owner == keeper.Data)) Restock(shop);
    }

    private static void Restock(Shop shop) => shop.Refresh(SystemLocator.ActorSystem.FindActor(shop.owner)?.GetLevel().level ?? 0);

    private void Add(int coins = 0, int tickets = 0) => _wallet = new CurrencyAmounts(_wallet.Money + coins, _wallet.Ticket + tickets);
    private void TellWallet() => WalletChanged.Tell(_wallet, Stage.Current.Log);

    public sealed record SerializeData(int money, int ticket);
}
