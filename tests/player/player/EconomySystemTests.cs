using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using item;
using outfit;
using player;
using rules;
using rules.tests;

namespace economy.tests;

/// <summary>Buying and selling in a new game, which begins without coins.</summary>
public sealed class EconomySystemTests : IClassFixture<Village>
{
    private readonly Village _village;
    private readonly List<string> _told = [];

    public EconomySystemTests(Village village)
    {
        _village = village;
        Village.Begin();
        Economy.WalletChanged += wallet => _told.Add($"{wallet.Money} coins, {wallet.Ticket} tickets");
        Economy.ItemBought += (item, quality) => _told.Add($"{quality} {item} bought");
        Economy.BuyFailed += item => _told.Add($"{item} too expensive");
        Economy.ItemSold += goods => _told.Add($"sold for {goods.SellPrice}");
    }

    private static EconomySystem Economy => SystemLocator.EconomySystem;

    [Theory]
    [InlineData(0, "0 coins, 0 tickets; Bagus Apel bought")]
    [InlineData(1, "Apel too expensive")]
    public void Item_is_bought_only_with_enough_coins(int missing, string told)
    {
        ItemData apple = Item("Apel");
        Economy.Load(new JsonObject { ["money"] = apple.price.Money - missing });

        Economy.Buy(apple, ItemQuality.Bagus);

        Assert.Equal(told, string.Join("; ", _told));
    }

    [Fact]
    public void Sold_item_pays_half_its_price_or_at_least_one_coin_and_is_removed()
    {
        var bag = new Inventory(1);
        int coins = 0;
        foreach (ItemData data in _village.Content.All<ItemData>().Where(static data => data.type != ItemType.Scripted)) // except bags
        {
            IItem thing = ItemDatabase.CreateItem(data, ItemQuality.Biasa)!;
            bag.Add(thing);

            Economy.Sell(thing);

            int earned = Math.Max(1, data.price.Money / 2);
            coins += earned;
            Assert.Equal([$"sold for {earned}", $"{coins} coins, 0 tickets"], _told.TakeLast(2));
            Assert.True(bag.IsEmpty);
        }
    }

    /// <summary>Checks that the player can't earn coins endlessly by buying ingredients and selling the products.</summary>
    [Fact]
    public void No_product_sells_for_more_than_its_bought_ingredients_cost()
    {
        const int notForSale = 10_000;
        ItemData[] goods = [.. _village.Content.All<Shop>().SelectMany(static shop => shop.entries)
            .SelectMany(static entry => entry.items.Concat(entry.randomPerDay))];
        string[] machines =
        [
            .. from recipe in _village.Content.All<Recipe>()
               from way in recipe.allEntry
               let cost = way.materials.Sum(part => part.Value * Cheapest(thing => thing == part.Key))
                   + way.any.Sum(part => part.Value * Cheapest(thing => thing.type == part.Key))
               let earned = way.outputs.Sum(static made => made.Value * SellPriceOf(made.Key))
               where earned > cost
               select $"{recipe}: {cost} coins become {earned}",
        ];
        Assert.Empty(machines);

        int Cheapest(Func<ItemData, bool> isMeant) =>
            goods.Where(isMeant).Select(static thing => thing.price.Money).DefaultIfEmpty(notForSale).Min();
        static int SellPriceOf(ItemData thing) => ((ISellable)ItemDatabase.CreateItem(thing, ItemQuality.Premium)!).SellPrice;
    }

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(50, 2, true)]
    [InlineData(51, 0, false)]
    [InlineData(0, 3, false)]
    public void Price_is_checked_and_paid_in_both_currencies_at_once(int coins, int tickets, bool canAfford)
    {
        GLOBAL.Player.SetCurrency(Currency.Ticket, 2);
        GLOBAL.Player.SetCurrency(Currency.Money, 50);
        var price = new Price(coins, tickets);
        Assert.Equal(canAfford, price.CanAfford());

        price.Pay();
        Assert.Equal(["0 coins, 2 tickets", "50 coins, 2 tickets", $"{50 - coins} coins, {2 - tickets} tickets"], _told);
    }

    [Fact]
    public void Save_restores_coins_and_tickets()
    {
        Economy.Load("""{"money":250}""");

        Assert.Equal("""{"money":250,"ticket":0}""", JsonSerializer.Serialize(Economy.Save()));
        Assert.Empty(_told);
    }

    [Fact]
    public void Shop_offer_changes_each_morning_and_grows_with_hearts()
    {
        Shop.Entry secret = new() { items = [Item("Beras")] };
        Shop stall = NewShop(
        [
            new() { items = [Item("Telur")], randomPerDay = [Item("Apel"), Item("Mangga"), Item("Pisang")] },
            new() { items = [Item("Tempe")] },
            secret,
        ]);

        HashSet<string> specials = [];
        for (int day = 0; day < 30; day++)
        {
            GameEvents.RaiseDayStarted();
            specials.Add(Names(Economy.GetOffer(stall)).Skip(1).Single());
            Assert.Same(Economy.GetOffer(stall), Economy.GetOffer(stall));
        }
        Assert.Equal(["Apel", "Mangga", "Pisang"], specials.Order());

        var offer = new ShopOffer(stall, hearts: 1);
        Assert.Equal("Tempe", Names(offer).Last());
        Assert.Equal([(2, secret)], offer.Locked);
    }

    [Fact]
    public void Shop_offers_random_goods_of_other_shops_and_entries_whose_rule_holds()
    {
        Shop.Entry food = new() { items = [Item("Apel")] }, clothes = new() { outfits = [_village.Content.Get<Outfit>("Seragam Kafe")] };
        Shop neighbour = NewShop([food, new Shop.Entry { costumes = [_village.Content.Get<CostumeData>("Selop")] }]), empty = NewShop([]);
        Shop.Entry[] entries =
        [
            new() { items = [Item("Tempe")], randomPickSlotCount = 2 },
            new() { rule = new FixedRule(false), items = [Item("Telur")], randomPickSlotCount = 1 },
            new() { rule = new FixedRule(true), items = [Item("Beras")], randomPickSlotCount = 1 },
            clothes,
        ];

        var offer = new ShopOffer(NewShop(entries, neighbour), hearts: 0);
        Assert.Equal(["Tempe", "Apel", "Apel", "Beras"], Names(offer)); // no eggs: their rule doesn't hold
        Assert.Equal(["Selop"], offer.Costumes.Select(static piece => piece.name)); // from the other shop's second entry
        Assert.Equal([(3, clothes)], offer.Locked);

        Assert.Equal(["Tempe", "Beras"], Names(new ShopOffer(NewShop(entries, empty), hearts: 0)));
        Assert.Equal(3, new ShopOffer(NewShop(entries, empty), hearts: 3).Costumes.Count);
    }

    [Fact]
    public void Clothes_are_for_sale_on_the_day_their_stat_requirement_is_met()
    {
        Shop tailor = _village.Content.Get<Shop>("Jahit");
        IReadOnlyList<CostumeData> office = _village.Content.Get<Outfit>("Setelan Kantor").costumes;
        Assert.NotEmpty(office.Except(Economy.GetOffer(tailor).Costumes));

        SystemLocator.StatSystem.AddStat(StatType.Communication, 1000);
        Assert.Empty(office.Except(Economy.GetOffer(tailor).Costumes));
    }

    private Shop NewShop(Shop.Entry[] entries, params Shop[] others) => new()
    {
        name = "Warung",
        owner = _village.Content.Get<Shop>("Toserba").owner,
        says = new KeeperLines(),
        entries = entries,
        randomPickOther = others,
    };

    private ItemData Item(string name) => _village.Content.Get<ItemData>(name);

    private sealed record FixedRule(bool Holds) : Rule
    {
        public override bool Evaluate() => Holds;
    }

    private static IEnumerable<string> Names(ShopOffer offer) => offer.Items.Select(item => item.name);
}
