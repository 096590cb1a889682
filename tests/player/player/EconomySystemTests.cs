/*
 * Checks the economy system against prices, wallets, recipes and shop offers, partly with the
 * game's real content and partly with small shops built in the tests. The constructor resets the
 * shared game systems and then attaches handlers that turn each economy event into a line of text.
 * Tests act through Economy, Price or ShopOffer and compare those lines, so both the wording and
 * the order of events matter. Shop tests either ask Economy for today's offer or build a ShopOffer
 * directly with a chosen number of hearts.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using item;
using outfit;
using player;
using rules;

namespace economy.tests;

/// <summary>Buying and selling in a new game, which begins without coins.</summary>
public sealed class EconomySystemTests : IClassFixture<GameFixture>
{
    private readonly GameFixture _game;
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so this list starts empty
    /// every time, while the fixture is shared by all cases.
    /// </summary>
    private readonly List<string> _events = [];

    public EconomySystemTests(GameFixture game)
    {
        // The reset has to come before the subscriptions, because the handlers must be attached to
        // the economy system that the test goes on to use.
        _game = game;
        GameFixture.ResetSystems();
        Economy.WalletChanged += wallet => _events.Add($"{wallet.Money} coins, {wallet.Ticket} tickets");
        Economy.ItemBought += (item, quality) => _events.Add($"{quality} {item} bought");
        Economy.BuyFailed += item => _events.Add($"{item} too expensive");
        Economy.ItemSold += goods => _events.Add($"sold for {goods.SellPrice}");
    }

    /// <summary>
    /// Looked up on every access instead of being kept in a field, so it follows whatever system
    /// the locator holds after a reset.
    /// </summary>
    private static EconomySystem Economy => SystemLocator.EconomySystem;

    [Theory]
    [InlineData(0, "0 coins, 0 tickets; Bagus Apel bought")]
    [InlineData(1, "Apel too expensive")]
    public void Item_is_bought_only_with_enough_coins(int missing, string expected)
    {
        ItemData apple = Item("Apel");
        // Loads exactly the price, or one coin less. Loading itself reports nothing, so the
        // expected text holds only what Buy causes: the wallet change first and then the purchase,
        // or a single failure.
        Economy.Load(new JsonObject { ["money"] = apple.price.Money - missing });

        Economy.Buy(apple, ItemQuality.Bagus);

        Assert.Equal(expected, string.Join("; ", _events));
    }

    [Fact]
    public void Sold_item_pays_half_its_price_or_at_least_one_coin_and_is_removed()
    {
        // One small bag serves all items in turn, so an item that Sell left behind would be
        // noticed before the next one is added.
        var bag = new Inventory(1);
        // The wallet isn't reset between items, so the expected balance is a running total.
        int coins = 0;
        Assert.All(_game.Content.All<ItemData>().Where(static data => data.type != ItemType.Scripted), data => // except bags
        {
            IItem item = ItemDatabase.CreateItem(data, ItemQuality.Biasa)!;
            bag.Add(item);

            Economy.Sell(item);

            // Integer division rounds down: a price of 5 pays 2, and a price of 1 would pay 0 but
            // is raised to 1.
            int earned = Math.Max(1, data.price.Money / 2);
            coins += earned;
            // The list grows with each item, so only the last two lines belong to this sale. The
            // sale is reported before the new balance.
            Assert.Equal([$"sold for {earned}", $"{coins} coins, 0 tickets"], _events.TakeLast(2));
            Assert.True(bag.IsEmpty);
        });
    }

    /// <summary>Checks that the player can't earn coins endlessly by buying ingredients and selling the products.</summary>
    [Fact]
    public void No_product_sells_for_more_than_its_bought_ingredients_cost()
    {
        // Stands in as the price of an ingredient that no shop sells, which makes its recipe count
        // as unprofitable. It has to stay above whatever a recipe's products can earn.
        const int notForSale = 10_000;
        ItemData[] goods = [.. _game.Content.All<Shop>().SelectMany(static shop => shop.entries)
            .SelectMany(static entry => entry.items.Concat(entry.randomPerDay))];
        // Cost adds fixed materials and "any of this type" ingredients, each at its cheapest shop
        // price. For example, two materials at 10 and one of any type at 5 cost 25, so the recipe
        // is listed only if its outputs earn 26 or more.
        string[] profitableRecipes =
        [
            .. from recipe in _game.Content.All<Recipe>()
               from variant in recipe.allEntry
               let cost = variant.materials.Sum(part => part.Value * Cheapest(itemData => itemData == part.Key))
                   + variant.any.Sum(part => part.Value * Cheapest(itemData => itemData.type == part.Key))
               let earned = variant.outputs.Sum(static output => output.Value * SellPriceOf(output.Key))
               where earned > cost
               select $"{recipe}: {cost} coins become {earned}",
        ];
        // The list is collected before the assertion, so a failure names all profitable recipes
        // with their numbers and not just the first.
        Assert.Empty(profitableRecipes);

        int Cheapest(Func<ItemData, bool> matches) =>
            goods.Where(matches).Select(static itemData => itemData.price.Money).DefaultIfEmpty(notForSale).Min();
        // Products are valued at Premium quality, whereas ingredients count at their plain price.
        // The cast throws if a recipe makes something that can't be sold.
        static int SellPriceOf(ItemData itemData) => ((ISellable)ItemDatabase.CreateItem(itemData, ItemQuality.Premium)!).SellPrice;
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
        // Setting up the wallet is reported too, so those lines are dropped before the payment.
        _events.Clear();
        var price = new Price(coins, tickets);
        Assert.Equal(canAfford, price.CanAfford());

        // Pay doesn't check the balance: a price of 51 leaves -1 coins, so callers must ask
        // CanAfford first. Both currencies are reported in one event, even for a price of zero.
        price.Pay();
        Assert.Equal([$"{50 - coins} coins, {2 - tickets} tickets"], _events); // even if the player can't afford it
    }

    [Fact]
    public void Save_restores_coins_and_tickets()
    {
        // The ticket entry is left out on purpose of the input: it has to come back as 0 when
        // saved.
        Economy.Load("""{"money":250}""");

        Assert.Equal("""{"money":250,"ticket":0}""", JsonSerializer.Serialize(Economy.Save()));
        Assert.Empty(_events);
    }

    [Fact]
    public void Shop_offers_another_random_item_each_morning()
    {
        Shop stall = NewShop([new() { items = [Item("Telur")], randomPerDay = [Item("Apel"), Item("Mangga"), Item("Pisang")] }]);
        HashSet<string> dailyItems = [];
        for (int day = 0; day < 30; day++) // enough for each of the three
        {
            // A new day is what replaces the offer; between two such events GetOffer must return
            // the same object.
            GameEvents.RaiseDayStarted();
            // The fixed item comes first in the offer. Single fails if the day adds no random item
            // or more than one.
            dailyItems.Add(Names(Economy.GetOffer(stall)).Skip(1).Single());
            Assert.Same(Economy.GetOffer(stall), Economy.GetOffer(stall)); // the same all day
        }
        Assert.Equal(["Apel", "Mangga", "Pisang"], dailyItems.Order());
    }

    [Fact]
    public void Shop_offers_an_entry_more_for_each_heart()
    {
        Shop.Entry forTwoHearts = new() { items = [Item("Beras")] };
        // An entry opens once the hearts reach its index: with one heart, entries 0 and 1 are
        // open, and entry 2 is reported as locked together with its number.
        Shop stall = NewShop([new() { items = [Item("Telur")] }, new() { items = [Item("Tempe")] }, forTwoHearts]);

        var offer = new ShopOffer(stall, hearts: 1);
        Assert.Equal(["Telur", "Tempe"], Names(offer));
        Assert.Equal([(2, forTwoHearts)], offer.Locked);
    }

    [Fact]
    public void Rule_of_an_entry_replaces_the_hearts()
    {
        // Each rule contradicts the hearts: entry 0 would be open at zero hearts but its rule
        // closes it, and entry 1 would need a heart but its rule opens it. An entry closed by a
        // rule isn't listed as locked.
        Shop stall = NewShop(
        [
            new() { rule = new FixedRule(false), items = [Item("Telur")] },
            new() { rule = new FixedRule(true), items = [Item("Beras")] },
        ]);
        var offer = new ShopOffer(stall, hearts: 0);
        Assert.Equal(["Beras"], Names(offer));
        Assert.Empty(offer.Locked);
    }

    [Fact]
    public void Shop_offers_random_goods_of_the_same_entries_of_other_shops()
    {
        Shop neighbor = NewShop(
        [
            new() { items = [Item("Apel")] },
            new() { costumes = [_game.Content.Get<CostumeData>("Selop")] },
        ]);
        Shop.Entry[] entries =
        [
            new() { items = [Item("Tempe")], randomPickSlotCount = 2 },
            new() { rule = new FixedRule(false), randomPickSlotCount = 1 }, // not open, so it doesn't count
            new() { rule = new FixedRule(true), items = [Item("Beras")], randomPickSlotCount = 1 },
        ];

        // Entries are matched by their position among the open ones. Tempe is first and draws
        // twice from the neighbor's first entry, so Apel may repeat; Beras is second, as the
        // closed entry is skipped, and draws Selop.
        var offer = new ShopOffer(NewShop(entries, neighbor), hearts: 0);
        Assert.Equal(["Tempe", "Apel", "Apel", "Beras"], Names(offer));
        Assert.Equal(["Selop"], offer.Costumes.Select(static costume => costume.name));
    }

    [Fact]
    public void Shop_offers_only_its_own_goods_if_the_other_shops_are_empty()
    {
        // Two random slots without any candidate stay unfilled instead of causing an error.
        Shop stall = NewShop([new() { items = [Item("Tempe")], randomPickSlotCount = 2 }], others: NewShop([]));
        Assert.Equal(["Tempe"], Names(new ShopOffer(stall, hearts: 0)));
    }

    [Fact]
    public void Shop_sells_each_costume_of_an_outfit()
    {
        Shop tailor = NewShop([new() { outfits = [_game.Content.Get<Outfit>("Seragam Kafe")] }]);
        Assert.Equal(3, new ShopOffer(tailor, hearts: 0).Costumes.Count);
    }

    [Fact]
    public void Clothes_are_for_sale_on_the_day_their_stat_requirement_is_met()
    {
        Shop tailor = _game.Content.Get<Shop>("Jahit");
        IReadOnlyList<CostumeData> office = _game.Content.Get<Outfit>("Setelan Kantor").costumes;
        // Except leaves the office clothes that aren't offered: at least one is missing at first,
        // and none may be missing later.
        Assert.NotEmpty(office.Except(Economy.GetOffer(tailor).Costumes));

        // No new day is started here, so the offer has to react to the stat within the same day.
        SystemLocator.StatSystem.AddStat(StatType.Communication, 1000);
        Assert.Empty(office.Except(Economy.GetOffer(tailor).Costumes));
    }

    private Shop NewShop(Shop.Entry[] entries, params Shop[] others) => new()
    {
        name = "Warung",
        owner = _game.Content.Get<Shop>("Toserba").owner,
        says = new KeeperLines(),
        entries = entries,
        randomPickOther = others,
    };

    private ItemData Item(string name) => _game.Content.Get<ItemData>(name);

    /// <summary>
    /// Keeps the order of the offer, which the tests compare as a sequence.
    /// </summary>
    private static IEnumerable<string> Names(ShopOffer offer) => offer.Items.Select(item => item.name);

    private sealed record FixedRule(bool Holds) : Rule
    {
        public override bool Evaluate() => Holds;
    }
}
