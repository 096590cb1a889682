using userInterface;

namespace screens;

/// <summary>
/// The elements that describe a ware: icon, name, and either its price, or that the player owns it, or the affection that unlocks
/// it. Wares that the player can't get are paler. The owner of this object lays the elements out.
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
        (_coins, _tickets) = (new PriceTag(theme, 0), new PriceTag(theme, 0, "ticket"));
        Price = new Row { Align = Anchor.Left, Children = [_coins, _tickets] };
    }

    public Image Icon { get; } = new();
    public Image Lock { get; }
    public Label Name { get; }

    // Only one of these three is visible.
    public Label RequiredHearts { get; }
    public Tag Tag { get; }
    public Row Price { get; }

    public void Show(Ware ware)
    {
        bool isLocked = ware.Hearts > 0, isOwned = ware.IsOwned, canHave = isOwned || (!isLocked && ware.CanAfford);
        (Icon.Source, Name.Text) = (ware.Icon, ware.Name);
        Icon.Opacity = isLocked ? LockedIconOpacity : canHave ? 1 : TooExpensiveIconOpacity;
        Name.Opacity = Price.Opacity = canHave ? 1 : TooExpensiveTextOpacity;
        Lock.IsVisible = RequiredHearts.IsVisible = isLocked;
        RequiredHearts.Text = $"{ShopTexts.UnlockAtHeart.GetText($"{ware.Hearts}")}\n{ware.Price}"; // so that the player can save up for it
        Tag.IsVisible = !isLocked && (isOwned || ware.Price == default);
        Tag.Text = isOwned ? ShopTexts.Owned : ware.Price;
        Price.IsVisible = !isLocked && !Tag.IsVisible;
        _coins.ShowPart(ware.Price.Coin, (ware.Price with { Ticket = 0 }).CanAfford());
        _tickets.ShowPart(ware.Price.Ticket, (ware.Price with { Coin = 0 }).CanAfford());
    }
}
