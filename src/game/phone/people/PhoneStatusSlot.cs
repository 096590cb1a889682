/*
 * Builds the page's elements once and refills them for each villager that PhoneUINpc opens. Set
 * stores the villager in a field which the other methods read, then updates the card, the report
 * or biography, the wishes and the liked clothes. The reroll button leads to a choice of two
 * prices or an advertisement, and each successful path ends in Reroll, which changes the wishes in
 * the villager's relation record. An advertisement takes time, so its routine carries its own
 * villager instead of relying on the field.
 */
using System.Collections;
using actor;
using core;
using cutscene;
using economy;
using online;
using outfit;
using relation;
using tovarine.util;
using userInterface;

namespace phone;

/// <summary>
/// The page about a villager: affection, a biography or Dinda's report, wishes and, for a bachelor, the clothes he likes to see.
/// </summary>
internal sealed class PhoneStatusSlot : Element
{
    private readonly UITheme _theme;
    private readonly VillagerCard _card;
    private readonly DindaReport _report;
    private readonly Label _bio;
    private readonly Row _wishes = new() { X = 24, Y = 28 };
    private readonly IconButton _rerollButton;
    private readonly Element _bioArea;
    private readonly Element _wishArea;
    private readonly Element _likedClothes = new() { Y = 565, Width = Length.Fill };
    /// <summary>
    /// The latest advertisement routine, kept so that a second one can't start while it runs.
    /// </summary>
    private RoutineInstance? _advertisement;
    private IActor? _villager;

    public PhoneStatusSlot(UITheme theme)
    {
        _theme = theme;
        _card = new VillagerCard(theme) { X = 24, Y = 18 };
        TextStyle small = theme.Style("small") with { Size = 28, LineHeight = 30, Color = theme.Color("second") };
        _bio = new Label("", small) { Width = Length.Fill, MaxLines = 4 };
        _report = new DindaReport(theme) { X = 28, Y = 238, Width = 604, Height = 120 };
        _rerollButton = new IconButton(theme, "reroll")
        {
            Name = "reroll",
            X = 516,
            Y = 40,
            Sound = ButtonSound.Open,
            Clicked = OfferReroll,
        };
        _bioArea = new Element { X = 28, Width = 604, Height = 120, Align = Anchor.Left, Children = [_bio] };
        _wishArea = new Element
        {
            Width = Length.Fill,
            Height = 228,
            Children =
            [
                CreateHeading(PhoneTexts.Wishes),
                _wishes,
                _rerollButton,
                new PriceTag(theme, GLOBAL.PhonePrices.wishes.Coin) { X = 504, Y = 150, Width = 128 },
            ],
        };
        Width = Height = Length.Fill;
        Children = [_card, _bioArea, _report, _wishArea, _likedClothes];
    }

    /// <summary>Whether a wish is open that the player could exchange for another.</summary>
    public bool HasOpenWish => _wishArea.IsVisible && _rerollButton.IsEnabled;

    /// <summary>Whether this villager is an antagonist who will soon make a demand.</summary>
    public bool IsAntagonistImpatient =>
        SystemLocator.RelationSystem.Records[_villager!] is AntagonistRelation { IsDemandNear: true, CurrentQuest: null };

    /// <summary>
    /// Must run before the page is shown or its properties are read, since they look up the record
    /// of the stored villager. The field is set first because the methods called below depend on
    /// it.
    /// </summary>
    public void Set(IActor villager)
    {
        _villager = villager;
        _card.Set(villager);
        ShowNextStep();
        ShowWishes();
        ShowLikedClothes();
    }

    /// <summary>Shows Dinda's report about the next step with a bachelor. Without a report, a short biography is shown.</summary>
    private void ShowNextStep()
    {
        // Stays null for anyone but a bachelor, and the card then hides its row of required stats.
        CutsceneGraph? nextCutscene = null;
        _report.Text = SystemLocator.RelationSystem.Records[_villager!] is BachelorRelation bachelor
            ? bachelor.Timeline.GetStatus(bachelor, out nextCutscene)
            : "";
        // Setting the report's text above also sets its visibility, so this must come second. The
        // biography is emptied when there is a report, as both occupy the same part of the page.
        _bio.Text = _report.IsVisible ? "" : _villager!.Data.bio;
        _card.ShowRequirements(nextCutscene);
    }

    /// <summary>
    /// Rebuilds the row from the villager's record, so it has to be called again after the wishes
    /// change. The button is enabled while at least one wish is unfulfilled: with two of three
    /// received it still works, but with all received, or an empty list, it is disabled.
    /// HasOpenWish relies on this state.
    /// </summary>
    private void ShowWishes()
    {
        ItemNeedList wishList = SystemLocator.RelationSystem.Records[_villager!].ItemNeeds;
        ItemNeedInfo[] wishes = [.. Enumerable.Range(0, wishList.Count).Select(wishList.At)];
        _wishes.Children = [.. wishes.Select(wish => new WishView(_theme, wish))];
        _rerollButton.IsEnabled = wishes.Any(static wish => !wish.isReceive);
    }

    /// <summary>Shows which clothes a bachelor likes. Hidden for other villagers.</summary>
    private void ShowLikedClothes()
    {
        // Null for a villager who isn't a bachelor, and also for a bachelor without an entry under
        // his name. Both cases get the layout without clothes.
        CostumePoint? likedClothes = _villager!.Data is BachelorData bachelor
            ? Stage.Current.Content.Find<CostumePoint>(bachelor.name)
            : null;
        _likedClothes.IsVisible = likedClothes is not null;
        // Without the clothes below, there is space for all four lines of the biography.
        (_bioArea.Y, _wishArea.Y) = likedClothes is null ? (252, 392) : (238, 350);
        // The views of an earlier bachelor may remain as children, but they are hidden and get
        // replaced before the element is shown again.
        if (likedClothes is null) return;

        _likedClothes.Children =
        [
            CreateHeading(PhoneTexts.LikedClothes),
            new Row
            {
                X = 28,
                Y = 36,
                Spacing = 12,
                Children = [.. likedClothes.entry.Select(entry => new CostumePointsView(_theme, costume: entry.Key, points: entry.Value))],
            },
        ];
    }

    private Label CreateHeading(string text) =>
        new(text, _theme.Style("answer") with { Size = 28, Color = _theme.Color("second") }) { X = 32 };

    private void OfferReroll()
    {
        PhonePrices prices = GLOBAL.PhonePrices;
        UISystem.GetPopUp<PopUpMenuButton>().Set(PhoneTexts.ReplaceWishes, close: null,
            (prices.wishes, () => Pay(prices.wishes)),
            (prices.wishesByTicket, () => Pay(prices.wishesByTicket)),
            (PhoneTexts.WatchAdvertisement, WatchAdvertisement));
    }

    /// <summary>
    /// Charges the player before changing the wishes. If the price is too high, it returns before
    /// either happens, and the message receives OfferReroll so that the player can get back to the
    /// choice.
    /// </summary>
    private void Pay(Price price)
    {
        if (!price.CanAfford())
        {
            ButtonSound.Error.Play();
            ShowMessageRequest.Raise(PhoneTexts.NotEnoughMoney, OfferReroll);
            return;
        }
        price.Pay();
        Reroll(_villager!);
    }

    private void WatchAdvertisement()
    {
        // Ignores a further request until the running advertisement has ended, even if it was
        // started from another villager's page.
        if (_advertisement is { IsComplete: false }) return;

        // The villager is handed over now, so the reward goes to him even if another page is open
        // when the advertisement ends.
        _advertisement = RoutineRunner.Run(WatchAndReroll(_villager!), "Advertisement for other wishes");
    }

    private IEnumerator WatchAndReroll(IActor villager)
    {
        WaitTask<Result> advertisement = RewardedAdRequestEvent.Request();
        // The result is read only after this wait. A failure shows its message and leaves the
        // wishes as they are.
        yield return advertisement;
        if (advertisement.Result.IsFail) ShowMessageRequest.Raise(advertisement.Result.message);
        else Reroll(villager);
    }

    private void Reroll(IActor villager)
    {
        SystemLocator.RelationSystem.Records[villager].ItemNeeds.Reroll(all: false);
        // After an advertisement, the page may already show someone else. His wishes haven't
        // changed, so there is nothing to redraw.
        if (villager == _villager) ShowWishes();
    }

    /// <summary>An item that the villager wishes for, with a check mark once he has received it.</summary>
    private sealed class WishView : Element
    {
        public WishView(UITheme theme, ItemNeedInfo wish)
        {
            // Only displays the item, so it doesn't react to touch. A wish without item data gets
            // an empty name.
            var slot = new ItemSlot(theme) { X = 16, Scale = new(0.8125f), IsTouchable = false };
            slot.Show(wish.itemData?.icon);
            TextStyle style = theme.Style("small") with { Size = 28, LineHeight = 32 };
            var name = new Label(wish.itemData?.Name ?? "", style)
            {
                LongStyle = style with { Size = 24 },
                LinesBeforeShrink = 2,
                Anchor = Anchor.Top,
                Y = 120,
                MaxWidth = 154,
                TextAlign = TextAlign.Center,
            };
            // A received wish stays in the row, faded to half opacity under a check mark that
            // keeps full opacity.
            slot.Opacity = name.Opacity = wish.isReceive ? 0.5f : 1;
            Width = 158;
            Height = 200;
            Children = [slot, name, new Image(theme.Icon("check")) { X = 100, Y = 2, Width = 48, Height = 48, IsVisible = wish.isReceive }];
        }
    }

    /// <summary>A garment, and how much the villager likes it.</summary>
    private sealed class CostumePointsView : Element
    {
        public CostumePointsView(UITheme theme, CostumeData costume, int points)
        {
            // Zero counts as liked: -1 takes the "refused" color, while 0 and 1 take "enough".
            Color color = theme.Color(points < 0 ? "refused" : "enough");
            Children =
            [
                new Image(theme.Picture("taste")),
                new Image(GLOBAL.PersonPictures.CostumeIcon(costume.id)) { X = 12, Y = 6, Width = 84, Height = 84 },
                new Image(theme.Picture("tag"))
                {
                    Anchor = Anchor.Top,
                    Y = 72,
                    Width = 76,
                    Align = Anchor.Center,
                    Children = [new Label(TextFormat.Signed(points), theme.Style("small") with { Color = color })],
                },
            ];
        }
    }
}
