using actor;
using core;
using economy;
using environment;
using player;
using userInterface;

namespace item;

/// <summary>
/// The strip on the lower edge of the screen: the first things of her bag, at hand while she walks about, and the bag itself.
/// As soon as she drags one, a place to sell it comes up over the left end and one to throw it away over the right: beside it
/// may be a door.
/// </summary>
public sealed class PlayerBagView : Element
{
    /// <summary>Its size, with the bag that leans on the tray.</summary>
    public const float Wide = 982, High = 168;

    /// <summary>As many as fit the tray.</summary>
    public const int Places = 5;

    private const string Strip = "strip";

    // To the lower edge of the screen, and a bit more.
    private const float ReachBelow = 48;

    // In the upper corner: the lower ones are mostly below the edge of the screen.
    private const float CountY = -10;

    private const float SignWidth = 308, SignHeight = 128, SignY = -SignHeight - 16;

    private readonly ItemSlotView[] _views;
    private readonly DropTag _sellDropArea;
    private readonly DropTag _deleteDropArea;
    private readonly IconButton _bag;
    private Action? _tutorialAction;

    public PlayerBagView(Kit kit)
    {
        _bag = BagButton(kit);
        _views = [.. Enumerable.Range(0, Places).Select(i => NewView(kit, $"bag{i + 1}"))];
        _sellDropArea = DropArea(kit, "sell", "coin", x: 0, Sell);
        _deleteDropArea = DropArea(kit, "throwAway", "trash", x: Wide - SignWidth, Parting.ThrowAwayOrAsk);
        Name = Strip;
        Anchor = Anchor.Bottom;
        Width = Wide;
        Height = High;
        Children = [new Tray(kit, _views) { X = 70, Width = 912 }, _bag, _sellDropArea, _deleteDropArea];
    }

    public IReadOnlyList<ItemSlotView> Slots => _views;

    /// <summary>
    /// Whether a thing belongs into the place where she is: a seed into a garden. Then nothing comes up that could catch it on
    /// its way there.
    /// </summary>
    public Predicate<ItemData>? IsForPlace { get; set; }

    /// <summary>What she reads when she taps a tool for which there is nothing to do in this place.</summary>
    public Func<ToolData, string>? WhyIdle { get; set; }

    /// <summary>The one on the screen, if there is one.</summary>
    public static PlayerBagView? AtHand => Stage.Current.Canvases.Find(Strip) as PlayerBagView;

    /// <summary>She drags something that belongs there, and needs to see the spot that she means.</summary>
    public bool IsAiming { get; private set; }

    /// <summary>She works with her things, and needs them at hand also on the few steps from one bed to the next.</summary>
    public bool IsAtWork { get; set; }

    /// <summary>A place to sell something stays there until she has done it.</summary>
    public bool IsLesson => _tutorialAction is not null;

    /// <summary>She drags one of her things, or learns where to.</summary>
    public bool IsInUse => _sellDropArea.IsVisible;

    /// <summary>
    /// A lesson in what her things are good for: the bag stays closed meanwhile, and nothing is sold or thrown away.
    /// </summary>
    public bool IsForUse { get; set { field = value; _bag.IsVisible = !value; } }

    /// <summary>Shows these slots and follows them, until <see cref="Unset"/>.</summary>
    public void Set(IReadOnlyList<InventorySlot> slots)
    {
        Unset();
        for (int i = 0; i < Places && i < slots.Count; i++) _views[i].Set(slots[i]);
    }

    public void Unset() => Array.ForEach(_views, static view => view.Unset());

    /// <summary>
    /// A lesson: the place to sell something stays there until she has done it, and nothing can be thrown away. Null ends it.
    /// </summary>
    public void SetTutorial(Action? onSold)
    {
        _tutorialAction = onSold;
        EndDrag();
    }

    private static void Say(string words) => GLOBAL.Player.ShowFloatingText(words, isStillNews: GLOBAL.CurrentScene.IsHere);

    private static IconButton BagButton(Kit kit) => new(kit, "bag", "button-round")
    {
        Name = "openBag",
        Y = 4,
        ReachBelow = ReachBelow,
        Sound = ButtonSound.OpenInventory,
        Type = ButtonType.Push,
        TargetType = typeof(InventoryPanel),
    };

    private static DropTag DropArea(Kit kit, string name, string icon, float x, Action<InventorySlot, int> take) =>
        new(kit, icon, take) { Name = name, X = x, Y = SignY, Width = SignWidth, Height = SignHeight };

    private ItemSlotView NewView(Kit kit, string name)
    {
        var view = new ItemSlotView(kit) { Name = name, CountY = CountY, ReachBelow = ReachBelow };
        view.Clicked = () => Choose(view);
        view.OnBeginDragEvent += OfferDropAreas;
        view.OnEndDragEvent += OnEndDrag;
        return view;
    }

    /// <summary>Her next tap says where it goes, but for a tool that is idle here. Signs that came up now might catch that tap.</summary>
    private void Choose(ItemSlotView view)
    {
        if (view.Item is not ToolItem || WhyIdle is null) Stage.Current.Input.Chosen = view;
        if (IsLesson) _sellDropArea.OfferToSell(view);
        Say(WhereToUse(view) ?? HowToUse(view.Item!.Data));
    }

    private void OnEndDrag(ItemSlotView view)
    {
        EndDrag();
        if (!view.WasTaken && WhereToUse(view) is { } words) Say(words);
    }

    /// <summary>What she reads when she tries a thing where it is of no use. Null for what is not for a place, or for this one.</summary>
    private string? WhereToUse(ItemSlotView view) => view.Item?.Data switch
    {
        ToolData { toolType: ToolType.Fisher } => BagTexts.ForWater,
        { } thing when IsFor(thing) => null,
        { type: ItemType.Tool or ItemType.Bibit } => BagTexts.ForGarden,
        { type: ItemType.GridObject } => BagTexts.ForHouse,
        _ => null,
    };

    private string HowToUse(ItemData thing) =>
        thing is ToolData tool && WhyIdle is { } why ? why(tool) : BagTexts.HowToUse.GetText(thing.Name);

    private bool IsFor(ItemData thing) => IsForPlace?.Invoke(thing) == true;

    private void OfferDropAreas(ItemSlotView view)
    {
        IsAiming = IsFor(view.Item!.Data);
        if (IsAiming) return;

        if (!IsForUse) _sellDropArea.OfferToSell(view);
        if (!IsForUse && _tutorialAction is null) _deleteDropArea.OfferToThrowAway(view);
        if (view.Item is not IConsumable { IsEdible: true }) return;
        GLOBAL.Player.ShowFloatingText(BagTexts.ForMe, isStillNews: static () => Stage.Current.Input.IsPressed);
    }

    private void EndDrag()
    {
        IsAiming = _sellDropArea.IsVisible = _deleteDropArea.IsVisible = false;
        if (_tutorialAction is not null) _sellDropArea.Offer(BagTexts.JustSell, isWelcome: true);
    }

    private void Sell(InventorySlot slot, int count) => Parting.SellOrAsk(slot, count, coins =>
    {
        Say(Currency.Money.CurrencySpriteTag() + BagTexts.Earned.GetText(Kit.Number(coins)));
        Action? sold = _tutorialAction;
        SetTutorial(null);
        sold?.Invoke();
    });
}
