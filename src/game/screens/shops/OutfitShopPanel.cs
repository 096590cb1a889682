using actor;
using audio;
using core;
using economy;
using outfit;
using time;
using userInterface;

namespace screens;

/// <summary>
/// The shop of the tailor or the hairdresser, with a dummy that shows the selected garment. A haircut takes an hour, and the
/// player character wears it at once.
/// </summary>
public sealed class OutfitShopPanel : ShopPanel
{
    private const float TabWidth = 150;

    private readonly CostumePreview _preview;
    private readonly ServiceArea _serviceArea = new();
    private ClothesShopFront? _shopFront;
    private IReadOnlyList<Ware.Garment> _garments = [];
    private CostumeData? _selected;
    private CostumeData? _freeGarment;
    private Action? _onTutorialClosed;

    public OutfitShopPanel(UITheme theme) : base(theme)
    {
        _preview = new CostumePreview(theme) { X = 72, Y = 40 };
        Children = [theme.CreateBackdrop(), new ScreenPage { Anchor = Anchor.Bottom, Children = [_preview, _serviceArea] }, Wallet];
    }

    /// <summary>Whether this is the hairdresser's.</summary>
    public bool IsHairdresser { get; private set; }

    private IEnumerable<Ware.Garment> GarmentsInTab => _garments.Where(garment => garment.Costume.category == _shopFront!.Tabs.Category);

    public override void Set(Shop shop, ActorData? keeper)
    {
        IsHairdresser = shop.IsHairdresser;
        SetKeeper(keeper, shop.says);
        IEnumerable<Ware.Garment> garments = Ware.GetWares(Economy.GetOffer(shop)).OfType<Ware.Garment>();
        _garments = [.. shop.AreClothesFree ? garments.Select(static garment => garment with { Price = default }) : garments];
        var tabs = new CostumeTabs(Theme, _garments.Select(static garment => garment.Costume.category), TabWidth, _ => ShowTab());
        _shopFront = new ClothesShopFront(Theme, shop, tabs, CreateRail, CloseShop) { Width = Length.Fill, Height = Length.Fill };
        _serviceArea.Add(_shopFront);
        ShowTab();
        Say(shop.says.Welcome(GLOBAL.CurrentDayPhase));
    }

    /// <summary>Starts a tutorial in which one garment is free. The player can also buy others, and leave at any time.</summary>
    /// <param name="shop">The shop to open.</param>
    /// <param name="target">The free garment. Arrows lead to it.</param>
    /// <param name="onClosed">Runs when the player has left the shop.</param>
    public void SetTutorial(Shop shop, CostumeData target, Action onClosed)
    {
        Set(shop, shop.owner);
        if (shop.says.gift != default) Say(shop.says.gift);
        _freeGarment = target;
        _onTutorialClosed = onClosed;
        _garments = [.. _garments.Select(garment => garment.Costume == target ? garment with { Price = default } : garment)];
        // Starts on another tab, so that the player has to look for the garment.
        _shopFront!.Tabs.Open(CostumeCategory.Jacket);
        ShowTab();
    }

    public override void Hide()
    {
        base.Hide();
        Action? onClosed = _onTutorialClosed;
        _onTutorialClosed = null;
        onClosed?.Invoke();
    }

    protected override void Refresh()
    {
        base.Refresh();
        ShowOffers();
    }

    protected override void Say(string line, Expression expression = Expression.Normal)
    {
        if (KeeperData is not null) _preview.Keeper.Say(KeeperData, line);
    }

    protected override void OnUpdate()
    {
        _preview.Keeper.HideWhenRead();
        _shopFront?.PointToTarget();
    }

    private ClothesRail CreateRail() => new(Theme, SelectGarment, OnPriceTapped);

    /// <summary>Shows the garments of the open tab, with the first one on the dummy.</summary>
    private void ShowTab()
    {
        _shopFront?.ScrollToTop();
        if (GarmentsInTab.FirstOrDefault() is { } first) SelectGarment(first);
    }

    private void ShowOffers()
    {
        _shopFront?.Tabs.PointAt(_freeGarment?.category);
        _shopFront?.Show(GarmentsInTab.Select(garment => new GarmentSlot.Offer(garment)
        {
            IsSelected = garment.Costume == _selected,
            IsTutorialTarget = garment.Costume == _freeGarment,
        }));
    }

    private void SelectGarment(Ware.Garment garment)
    {
        _selected = garment.Costume;
        _preview.Show(garment.Costume);
        ShowOffers();
    }

    private void OnPriceTapped(Element button, Ware.Garment garment)
    {
        bool isSelected = garment.Costume == _selected;
        if (!isSelected) SelectGarment(garment);
        if (garment.Costume != _freeGarment) AskToBuy(button, garment);
        else if (isSelected) TakeFreeGarment(_freeGarment); // the first tap only shows it
    }

    private void TakeFreeGarment(CostumeData garment)
    {
        SystemLocator.CostumeSystem.AddCostume(garment);
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        _freeGarment = null;
        HasTraded = true;
        ShowOffers();
    }

    private void CloseShop()
    {
        UISystem.Panels.Pop();
        if (!HasTraded) ShowFarewell(KeeperLines.nothing);
    }
}
