using audio;
using core;
using economy;
using player;
using userInterface;

namespace screens;

/// <summary>
/// A training for one of her gifts: whoever teaches stands at the left, and at the right she sees what a run gives and takes, and
/// pays for it in one of three ways. Then an hour passes. The library wants to see a card first.
/// </summary>
public sealed class SkillActivity : ContentView
{
    private readonly Kit _kit;
    private readonly Purse _purse;
    private readonly Keeper _teacher;
    private readonly Element _screen;
    private Training? _training;
    private RunCard? _run;
    private LibraryOffer? _offer;
    private PayButton? _coin, _kupon, _ads;

    public SkillActivity(Kit kit)
    {
        _kit = kit;
        _purse = new Purse(kit);
        _teacher = new Keeper(kit);
        _screen = new Element { Anchor = Anchor.Bottom, Width = 1920, Height = 1080, Children = [_teacher] };
        Children = [kit.Shade(), _screen, _purse];
    }

    private static EconomySystem Economy => SystemLocator.EconomySystem;

    public void Set(ActivityType activity)
    {
        _training = new Training(activity);
        _teacher.Set(_training.Teacher);
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        if (_training.IsForMembers) OfferCard(_training);
        else OfferRuns(_training);
    }

    /// <summary>A lesson: one run that costs nothing. When the hour has passed the panel is closed, and the lesson goes on.</summary>
    public void SetTutorial(ActivityType activity, Action onComplete)
    {
        _training = new Training(activity);
        _teacher.Set(_training.Teacher);
        _teacher.Say(_training.Entry.says.before);
        Panel panel = NewPanel(_training, canLeave: false);
        panel.Add(new TextButton(_kit, TrainingTexts.Begin, isMain: true)
        {
            Name = "train",
            Anchor = Anchor.Top,
            Y = 490,
            Width = 416,
            Height = 120,
            Clicked = () => _training.BeginInLesson(_training.Entry.coin, UISystem.Panels.Pop, onComplete),
        });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Refresh();
    }

    protected override void OnUpdate() => _teacher.GoOn();

    private void OfferRuns(Training training)
    {
        _teacher.Say(training.Entry.says.before);
        ActivitySetting.Entry entry = training.Entry;
        TextStyle small = _kit.Text("small") with { Size = 28, Color = _kit.Color("second") };
        TextStyle bonus = _kit.Text("answer") with { Size = 28, Color = _kit.Color("gain") };
        string more = TrainingTexts.Bonus.GetText($"{entry.kupon.gain - entry.coin.gain}");
        _coin = new PayButton(_kit, TrainingTexts.Usual, new PriceTag(_kit, entry.coin.cost) { Width = 128 }, isMain: true)
        {
            Name = "coin",
            Clicked = UseCoin,
        };
        _kupon = new PayButton(_kit, TrainingTexts.Intensive, new PriceTag(_kit, entry.kupon.cost, "ticket") { Width = 128 },
            new Label(more, bonus))
        {
            Name = "kupon",
            Clicked = UseKupon,
        };
        _ads = new PayButton(_kit, TrainingTexts.Usual, Poster(entry), new Label(TrainingTexts.Advertisement, small))
        {
            Name = "ads",
            Clicked = UseAds,
        };
        NewPanel(training).Add(new Row { X = -16, Y = 460, Spacing = 16, Children = [_coin, _kupon, _ads] });
        Refresh();
    }

    private void OfferCard(Training training)
    {
        _teacher.Say(training.Entry.says.card);
        _offer = new LibraryOffer(_kit, GLOBAL.ActivitySetting.perpusMemberCost, BuyPerpusMember) { Width = Length.Fill };
        Panel panel = NewPanel(training, hasRun: false);
        panel.Add(_offer);
        Refresh();
    }

    /// <summary>Who watches instead of paying learns less, and sees it before.</summary>
    private Row Poster(ActivitySetting.Entry entry)
    {
        var row = new Row
        {
            Spacing = 16,
            Align = Anchor.Left,
            Children = [new Image(_kit.Stage.Pictures.Get("items/advertisement")) { Width = 72, Height = 72 }],
        };
        if (entry.ads.gain != entry.coin.gain) row.Add(new GainLabel(_kit, size: 34) { Amount = entry.ads.gain });
        return row;
    }

    private Panel NewPanel(Training training, bool canLeave = true, bool hasRun = true)
    {
        // What lay there before makes room: she has just bought the library's card, say.
        if (_screen.Find("training") is { } old) _screen.Remove(old);
        string icon = $"{training.Stat}".ToLowerInvariant();
        var panel = _screen.Add(new Panel(_kit, training.Stat.GetStatLabel(), icon, isIndigo: true)
        {
            Name = "training",
            X = 728,
            Y = 144,
            Width = 1120,
            Height = 896,
        });
        if (canLeave) panel.Add(new CloseButton(_kit, UISystem.Panels.Pop) { Name = "close" });
        if (!hasRun) return panel;

        _run = panel.Add(new RunCard(_kit, training) { X = -16, Width = 456, Height = 424 });
        panel.Add(new HelpfulClothes(_kit, training.Stat) { X = 472, Y = 14 });
        return panel;
    }

    private void Refresh()
    {
        _purse.Refresh();
        _offer?.Refresh();
        _run?.Refresh();
        if (_training is not { Entry: var entry }) return;

        bool canTrain = !Training.IsTooTiredFor(entry.coin);
        _coin?.Refresh(entry.coin.cost, Economy.GetCurrency(Currency.Money) >= entry.coin.cost, canTrain);
        _kupon?.Refresh(entry.kupon.cost, Economy.GetCurrency(Currency.Ticket) >= entry.kupon.cost, canTrain);
        _ads?.Refresh(0, isMet: true, canTrain);
    }

    private void UseCoin() => Use(_training!.Entry.coin, Currency.Money, _coin!);
    private void UseKupon() => Use(_training!.Entry.kupon, Currency.Ticket, _kupon!);

    private void UseAds()
    {
        if (Training.IsTooTiredFor(_training!.Entry.ads)) Refuse(_ads!, _training.Entry.says.tired);
        else SystemLocator.Get<ActivityPanels>()!.WatchFor(_training);
    }

    /// <summary>A second press finds her training already: it costs nothing.</summary>
    private void Use(ActEntry act, Currency currency, PayButton button)
    {
        if (Economy.GetCurrency(currency) < act.cost) Refuse(button, _training!.Entry.says.poor);
        else if (Training.IsTooTiredFor(act)) Refuse(button, _training!.Entry.says.tired);
        else if (_training!.Begin(act))
        {
            GLOBAL.SoundLibrary.button.PlaySound();
            Economy.AddCurrency(currency, -act.cost);
            _purse.Refresh();
        }
    }

    private void BuyPerpusMember()
    {
        if (!_offer!.CanAfford)
        {
            Refuse(_offer, _training!.Entry.says.poor);
            return;
        }
        GLOBAL.SoundLibrary.button.PlaySound();
        Economy.AddCurrency(Currency.Money, -GLOBAL.ActivitySetting.perpusMemberCost);
        GLOBAL.LibraryMember = true;
        _offer = null;
        OfferRuns(_training!);
    }

    private void Refuse(Element asked, string words)
    {
        ButtonSound.Error.Play();
        asked.Shake();
        _teacher.Say(words);
    }
}
