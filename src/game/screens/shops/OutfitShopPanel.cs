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
    private const float NarrowTab = 150;

    private readonly CostumePreview _preview;
    private readonly Element _screen;
    private ClothesStall? _stall;
    private IReadOnlyList<Ware.Garment> _garments = [];
    private CostumeData? _chosen;
    private CostumeData? _gift;
    private Action? _onLeft;

    public OutfitShopPanel(UITheme theme) : base(theme)
    {
        _preview = new CostumePreview(theme) { X = 72, Y = 40 };
        _screen = new ScreenPage { Anchor = Anchor.Bottom, Children = [_preview] };
        Children = [theme.Shade(), _screen, Purse];
    }

    /// <summary>Whether this is the hairdresser's.</summary>
    public bool CutsHair { get; private set; }

    public override void Set(Shop shop, ActorData? keeper)
    {
        CutsHair = shop.IsHairdresser;
        MeetKeeper(keeper, shop.says);
        IEnumerable<Ware.Garment> garments = Ware.In(Economy.GetOffer(shop)).OfType<Ware.Garment>();
        _garments = [.. shop.IsTreat ? garments.Select(static garment => garment with { Price = default }) : garments];
        var tabs = new CostumeTabs(Theme, _garments.Select(static garment => garment.Costume.category), NarrowTab, _ => ShowGroup());
        _stall = _screen.Add(new ClothesStall(Theme, shop, tabs, () => new ClothesRail(Theme, Choose, Ask), Leave)
        {
            X = 728,
            Y = 144,
            Width = 1120,
            Height = 896,
        });
        ShowGroup();
        Say(shop.says.Welcome(GLOBAL.CurrentDayPhase));
    }

    /// <summary>Starts a tutorial in which one garment is free. The player can also buy others, and leave at any time.</summary>
    /// <param name="shop">The shop to open.</param>
    /// <param name="target">The free garment. Arrows lead to it.</param>
    /// <param name="onDone">Runs when the player has left the shop.</param>
    public void SetTutorial(Shop shop, CostumeData target, Action onDone)
    {
        Set(shop, shop.owner);
        if (shop.says.gift != default) Say(shop.says.gift);
        (_gift, _onLeft) = (target, onDone);
        _garments = [.. _garments.Select(garment => garment.Costume == target ? garment with { Price = default } : garment)];
        // Starts on another tab, so that the player has to look for the garment.
        _stall!.Tabs.Open(CostumeCategory.Jacket);
        ShowGroup();
    }

    public override void Hide()
    {
        base.Hide();
        Action? left = _onLeft;
        _onLeft = null;
        left?.Invoke();
    }

    protected override void Refresh()
    {
        base.Refresh();
        ShowOffers();
    }

    protected override void Say(string line, Expression face = Expression.Normal)
    {
        if (Person is not null) _preview.Keeper.Say(Person, line);
    }

    protected override void OnUpdate()
    {
        _preview.Keeper.Continue();
        _stall?.PointToTarget();
    }

    private IEnumerable<Ware.Garment> Group => _garments.Where(garment => garment.Costume.category == _stall!.Tabs.Category);

    private void ShowGroup()
    {
        _stall?.ScrollToTop();
        if (Group.FirstOrDefault() is { } first) Choose(first);
    }

    private void ShowOffers()
    {
        _stall?.Tabs.PointAt(_gift?.category);
        _stall?.Show(Group.Select(garment => new GarmentPlace.Offer(garment)
        {
            IsChosen = garment.Costume == _chosen,
            IsPointedAt = garment.Costume == _gift,
        }));
    }

    private void Choose(Ware.Garment garment)
    {
        _chosen = garment.Costume;
        _preview.Show(garment.Costume);
        ShowOffers();
    }

    private void Ask(Element asked, Ware.Garment garment)
    {
        bool isSeen = garment.Costume == _chosen;
        if (!isSeen) Choose(garment);
        if (garment.Costume != _gift) AskToBuy(asked, garment);
        else if (isSeen) Give(_gift); // the first tap only shows it
    }

    private void Give(CostumeData gift)
    {
        SystemLocator.CostumeSystem.AddCostume(gift);
        GLOBAL.SoundLibrary.earnCoins.PlaySound();
        (_gift, HasTraded) = (null, true);
        ShowOffers();
    }

    private void Leave()
    {
        UISystem.Panels.Pop();
        if (!HasTraded) MentionOnLeaving(Says.nothing);
    }
}
