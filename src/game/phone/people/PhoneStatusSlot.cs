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

/// <summary>The page about a villager: affection, wishes, and the clothes he likes to see.</summary>
internal sealed class PhoneStatusSlot : Element
{
    private readonly UITheme _theme;
    private readonly VillagerCard _card;
    private readonly DindaReport _hint;
    private readonly Label _bio;
    private readonly Row _wishes = new() { X = 24, Y = 28 };
    private readonly IconButton _reroll;
    private readonly Element _bioPlace;
    private readonly Element _wishPlace;
    private readonly Element _tastes = new() { Y = 565, Width = Length.Fill };
    private RoutineInstance? _watching;
    private IActor? _villager;

    public PhoneStatusSlot(UITheme theme)
    {
        _theme = theme;
        _card = new VillagerCard(theme) { X = 24, Y = 18 };
        TextStyle small = theme.Text("small") with { Size = 28, LineHeight = 30, Color = theme.Color("second") };
        _bio = new Label("", small) { Width = Length.Fill, MaxLines = 4 };
        _hint = new DindaReport(theme) { X = 28, Y = 238, Width = 604, Height = 120 };
        _reroll = new IconButton(theme, "reroll") { Name = "reroll", X = 516, Y = 40, Clicked = AskForOthers, Sound = ButtonSound.Open };
        _bioPlace = new Element { X = 28, Width = 604, Height = 120, Align = Anchor.Left, Children = [_bio] };
        _wishPlace = new Element
        {
            Width = Length.Fill,
            Height = 228,
            Children =
            [
                Heading(PhoneTexts.Wishes),
                _wishes,
                _reroll,
                new PriceTag(theme, GLOBAL.PhonePrices.wishes.Coin) { X = 504, Y = 150, Width = 128 },
            ],
        };
        Width = Height = Length.Fill;
        Children =
        [
            _card,
            _bioPlace,
            _hint,
            _wishPlace,
            _tastes,
        ];
    }

    /// <summary>Whether a wish is open that the player could exchange for another.</summary>
    public bool HasOpenWish => _wishPlace.IsVisible && _reroll.IsEnabled;

    /// <summary>Whether this villager is an antagonist who will soon make a demand.</summary>
    public bool IsOfImpatient =>
        SystemLocator.RelationSystem.Records[_villager!] is AntagonistRelation { IsBoiling: true, CurrentQuest: null };

    private ItemNeedList Wishes => SystemLocator.RelationSystem.Records[_villager!].ItemNeeds;

    public void Set(IActor villager)
    {
        _villager = villager;
        _card.Set(villager);
        ShowNextStep();
        ShowWishes();
        ShowTastes();
    }

    /// <summary>Shows Dinda's report about the next step with a bachelor. Other villagers have a short biography instead.</summary>
    private void ShowNextStep()
    {
        CutsceneGraph? tips = null;
        _hint.Words = SystemLocator.RelationSystem.Records[_villager!] is BachelorRelation man ? man.Timeline.GetStatus(man, out tips) : "";
        _bio.Text = _hint.IsVisible ? "" : _villager!.Data.bio;
        _card.ShowNeeds(tips);
    }

    private void ShowWishes()
    {
        ItemNeedList wishes = Wishes;
        _wishes.Children = [.. Enumerable.Range(0, wishes.Count).Select(wishes.At).Select(wish => new WishView(_theme, wish))];
        _reroll.IsEnabled = Enumerable.Range(0, wishes.Count).Any(place => !wishes.At(place).isReceive);
    }

    /// <summary>Shows which clothes a bachelor likes. Hidden for other villagers.</summary>
    private void ShowTastes()
    {
        CostumePoint? taste = _villager!.Data is BachelorData man ? Stage.Current.Content.Find<CostumePoint>(man.name) : null;
        _tastes.IsVisible = taste is not null;
        // Without the clothes below, there is space for all four lines of the biography.
        (_bioPlace.Y, _wishPlace.Y) = taste is null ? (252, 392) : (238, 350);
        if (taste is null) return;

        _tastes.Children =
        [
            Heading(PhoneTexts.LikesToSee),
            new Row
            {
                X = 28,
                Y = 36,
                Spacing = 12,
                Children = [.. from liked in taste.entry select new TasteView(_theme, liked.Key, liked.Value)],
            },
        ];
    }

    private Label Heading(string words) => new(words, _theme.Text("answer") with { Size = 28, Color = _theme.Color("second") }) { X = 32 };

    private void AskForOthers()
    {
        PhonePrices prices = GLOBAL.PhonePrices;
        UISystem.GetPopUp<PopUpMenuButton>().Set(PhoneTexts.OtherWishes, close: null,
            (prices.wishes, () => Pay(prices.wishes)),
            (prices.wishesByTicket, () => Pay(prices.wishesByTicket)),
            (PhoneTexts.WatchPoster, Watch));
    }

    private void Pay(Price price)
    {
        if (!price.CanAfford())
        {
            ButtonSound.Error.Play();
            ShowMessageRequest.Raise(PhoneTexts.TooPoor, AskForOthers);
            return;
        }
        price.Pay();
        Reroll(_villager!);
    }

    private void Watch()
    {
        if (_watching is null or { IsComplete: true }) _watching = RoutineRunner.Run(WatchFor(_villager!), "Advertisement");
    }

    private IEnumerator WatchFor(IActor villager)
    {
        WaitTask<Result> seen = RewardedAdRequestEvent.Request();
        yield return seen;
        if (seen.Result.IsFail) ShowMessageRequest.Raise(seen.Result.message);
        else Reroll(villager);
    }

    private void Reroll(IActor villager)
    {
        SystemLocator.RelationSystem.Records[villager].ItemNeeds.Reroll(all: false);
        if (villager == _villager) ShowWishes();
    }

    /// <summary>An item that the villager wishes for, with a check mark once he has received it.</summary>
    private sealed class WishView : Element
    {
        public WishView(UITheme theme, ItemNeedInfo wish)
        {
            var slot = new ItemSlot(theme) { X = 16, Scale = new(0.8125f), IsTouchable = false };
            slot.Show(wish.itemData?.icon);
            TextStyle pen = theme.Text("small") with { Size = 28, LineHeight = 32 };
            var name = new Label(wish.itemData?.Name ?? "", pen)
            {
                LongStyle = pen with { Size = 24 },
                LinesBeforeShrink = 2,
                Anchor = Anchor.Top,
                Y = 120,
                MaxWidth = 154,
                TextAlign = TextAlign.Middle,
            };
            slot.Opacity = name.Opacity = wish.isReceive ? 0.5f : 1;
            Width = 158;
            Height = 200;
            Children = [slot, name, new Image(theme.Icon("check")) { X = 100, Y = 2, Width = 48, Height = 48, IsVisible = wish.isReceive }];
        }
    }

    /// <summary>A garment, and how much the villager likes it.</summary>
    private sealed class TasteView : Element
    {
        public TasteView(UITheme theme, CostumeData costume, int points)
        {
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
                    Align = Anchor.Middle,
                    Children = [new Label(TextFormat.Signed(points), theme.Text("small") with { Color = color })],
                },
            ];
        }
    }
}
