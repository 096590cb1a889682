using userInterface;

namespace screens;

/// <summary>
/// The elements that describe a ware: icon, name, and either its price, or that the player owns it, or the affection that unlocks
/// it. Wares that the player can't get are paler. The slots that show a ware position these elements.
/// </summary>
internal sealed class WareView
{
    private const float TooExpensiveIconOpacity = 0.5f, TooExpensiveTextOpacity = 0.6f, LockedIconOpacity = 0.45f;

    private readonly PriceTag _coins;
    private readonly PriceTag _tickets;

    public WareView(UITheme theme, TextStyle small)
    {
        Lock = new Image(theme.Icon("heart-lock"));
        Name = new Label("", small) { TextAlign = TextAlign.Center };
        RequiredHearts = new Label("", small with { Color = theme.Color("locked") }) { Wraps = false, TextAlign = TextAlign.Center };
        Tag = new Tag(theme, "");
        _coins = new PriceTag(theme, 0);
        _tickets = new PriceTag(theme, 0, "ticket");
        Price = new Row { Align = Anchor.Left, Children = [_coins, _tickets] };
    }

    public Image Icon { get; } = new();
    public Image Lock { get; }
    public Label Name { get; }

    // Only one of the following three is visible.

    /// <summary>The affection that unlocks the ware, and its price, so that the player can save up for it.</summary>
    public Label RequiredHearts { get; }

    /// <summary>Says that the player owns the ware, or that it is free.</summary>
    public Tag Tag { get; }
    public Row Price { get; }

    public void Show(Ware ware)
    {
        bool isLocked = ware.Hearts > 0;
        Icon.Source = ware.Icon;
        Name.Text = ware.Name;
        Lock.IsVisible = RequiredHearts.IsVisible = isLocked;
        RequiredHearts.Text = $"{ShopTexts.UnlockAtHeart.GetText($"{ware.Hearts}")}\n{ware.Price}";
        Tag.IsVisible = !isLocked && (ware.IsOwned || ware.Price == default);
        Tag.Text = ware.IsOwned ? ShopTexts.Owned : ware.Price;
        Price.IsVisible = !isLocked && !Tag.IsVisible;
        _coins.ShowPart(ware.Price.Coin, (ware.Price with { Ticket = 0 }).CanAfford());
        _tickets.ShowPart(ware.Price.Ticket, (ware.Price with { Coin = 0 }).CanAfford());
        SetOpacity(isLocked, isAvailable: ware.IsOwned || (!isLocked && ware.CanAfford));
    }

    private void SetOpacity(bool isLocked, bool isAvailable)
    {
        Name.Opacity = Price.Opacity = isAvailable ? 1 : TooExpensiveTextOpacity;
        Icon.Opacity = isAvailable ? 1 : TooExpensiveIconOpacity;
        if (isLocked) Icon.Opacity = LockedIconOpacity;
    }
}
