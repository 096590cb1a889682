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
    private const float TableX = 728, TableY = 144, TableWidth = 1120, TableHeight = 896;

    private readonly Keeper _keeper;
    private readonly Element _screen;
    private Stall? _stall;
    private SaleTable? _table;
    private Action? _tutorialComplete;

    public DefaultShopPanel(UITheme theme) : base(theme)
    {
        _keeper = new Keeper(theme);
        _screen = new ScreenPage { Anchor = Anchor.Bottom, Children = [_keeper] };
        Children = [theme.Shade(), _screen, Purse];
    }

    /// <summary>Whether the player can buy here, but hasn't traded since the shop was opened.</summary>
    public bool WaitsForPurchase => _stall is not null && !HasTraded;

    private static InventorySystem Hers => SystemLocator.InventorySystem;

    public override void Set(Shop shop, ActorData? keeper) => Show(shop, keeper, Ware.In(Economy.GetOffer(shop)));

    /// <summary>Shows what the player can sell. The buyer is null if the shopkeeper is away.</summary>
    public void SetSell(ActorData? buyer)
    {
        MeetKeeper(buyer, Stage.Content.All<Shop>().FirstOrDefault(shop => shop.owner == buyer)?.says ?? Says);
        _keeper.Set(buyer);
        _table = new SaleTable(Theme, AskToSell, Leave) { X = TableX, Y = TableY, Width = TableWidth, Height = TableHeight };
        _screen.Add(_table);
        _table.Show(Hers.BagSlots);
    }

    /// <summary>
    /// Starts a tutorial in which the shop has only one item. When the player has bought it, the panel closes and the callback
    /// runs.
    /// </summary>
    public void SetTutorial(Shop shop, ItemData thing, Action onComplete)
    {
        _tutorialComplete = onComplete;
        Show(shop, shop.owner, [new Ware.Thing(thing)]);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Economy.ItemBought += OnItemBought;
        Economy.BuyFailed += OnBuyFailed;
        Hers.BagFull += OnBagFull;
        // The player may have sold something to make room in the bag.
        Refresh();
        _table?.Show(Hers.BagSlots);
    }

    protected override void OnDisable()
    {
        Economy.ItemBought -= OnItemBought;
        Economy.BuyFailed -= OnBuyFailed;
        Hers.BagFull -= OnBagFull;
        base.OnDisable();
    }

    protected override void OnUpdate() => _keeper.Continue();

    private void Show(Shop shop, ActorData? keeper, IReadOnlyList<Ware> wares)
    {
        MeetKeeper(keeper, shop.says);
        _keeper.Set(keeper);
        _stall = new Stall(Theme, shop.awning, AskToBuy, Leave) { X = TableX, Y = TableY, Width = TableWidth, Height = TableHeight };
        _screen.Add(_stall);
        _stall.Show(wares);
        if (keeper is null) _screen.Add(SellButton());
        _keeper.Say(shop.says.Welcome(GLOBAL.CurrentDayPhase), _tutorialComplete is null ? Expression.Normal : Expression.Senang);
    }

    /// <summary>Button for selling while the shopkeeper is away. If he is there, the dialogue with him offers it.</summary>
    private TextButton SellButton() => new(Theme, ShopTexts.SellThings, "bag")
    {
        Name = "sellThings",
        X = 184,
        Y = 920,
        Width = 400,
        Clicked = static () => SystemLocator.Get<IShopPanels>()!.OpenSellPanel(null),
    };

    protected override void Refresh()
    {
        base.Refresh();
        _stall?.Refresh();
    }

    protected override void Say(string line, Expression face = Expression.Normal) => _keeper.Say(line, face);

    private void AskToSell(Sale sale)
    {
        IItem piece = sale.Slot.Items[0];
        if (piece.IsHerOnlyTool)
        {
            ButtonSound.Error.Play();
            if (Person is not null) Say(piece.Data is ToolData { toolType: ToolType.Fisher } ? Says.onlyRod : ShopTexts.OnlyTool);
            else SystemLocator.UISystem.Answer(BagTexts.TooDearToSell, sale.Slot.Icon);
            return;
        }
        string question = ItemDisposal.QuestionFor(sale.Slot, sale.Quantity) ?? ShopTexts.SureToSell;
        UISystem.GetPopUp<PopUpQuestion>().Set(question, sale.Slot, sale.Quantity, yes: () => Sell(sale), no: null, close: null);
    }

    private void Sell(Sale sale)
    {
        if (!IsRunning) return;

        HasTraded = true;
        ItemDisposal.Sell(sale.Slot, sale.Quantity);
        _table!.Show(Hers.BagSlots);
    }

    private void OnItemBought(ItemData item, ItemQuality quality)
    {
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        // The payment has refreshed the goods before the item was in the bag. A new bag counts as owned only now.
        Refresh();
        if (_tutorialComplete is not { } complete) return;

        _tutorialComplete = null;
        UISystem.Panels.Pop();
        complete();
    }

    private void OnBuyFailed(ItemData item) => SayTooDear();
    private void OnBagFull() => _keeper.Say(Says.full);

    /// <summary>Closes the shop. The shopkeeper's last words appear as a notification.</summary>
    private void Leave()
    {
        UISystem.Panels.Pop();
        bool isSale = _table is not null;
        string words = isSale ? Says.sells : Says.nothing;
        if (_tutorialComplete is null && isSale == HasTraded) MentionOnLeaving(words);
    }
}
