using System.Collections;
using audio;
using core;
using economy;
using player;
using userInterface;

namespace screens;

/// <summary>
/// Panel for a training that raises a stat: the teacher at the left, and at the right its effects and three ways to pay. A
/// training takes energy and time. The library demands a membership card first.
/// </summary>
public sealed class SkillActivity : ContentView
{
    private const float LookSeconds = 0.4f;

    private readonly UITheme _theme;
    private readonly Purse _purse;
    private readonly Keeper _teacher;
    private readonly Element _offer = new() { X = 728, Y = 144, Width = 1120, Height = 896 };

    public SkillActivity(UITheme theme)
    {
        _theme = theme;
        _purse = new Purse(theme);
        _teacher = new Keeper(theme);
        Children =
        [
            theme.Shade(),
            new ScreenPage { Anchor = Anchor.Bottom, Children = [_teacher, _offer] },
            _purse,
        ];
    }

    public void Set(ActivityType activity)
    {
        var training = new Training(activity);
        _teacher.Set(training.Teacher);
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        if (training.IsForMembers) OfferCard(training);
        else OfferRuns(training);
    }

    /// <summary>Starts a tutorial with one free training. The panel closes when it is over, and the callback runs.</summary>
    public void SetTutorial(ActivityType activity, Action onComplete)
    {
        var training = new Training(activity);
        _teacher.Set(training.Teacher);
        _teacher.Say(training.Entry.says.before);
        Show(training,
            new RunCard(_theme, training),
            new HelpfulClothes(_theme, training.Stat),
            new TextButton(_theme, TrainingTexts.Begin, isMain: true)
            {
                Name = "train",
                Shortcut = Key.Enter,
                Anchor = Anchor.Top,
                Y = 490,
                Width = 416,
                Height = 120,
                Clicked = () => training.BeginInLesson(onTrained: UISystem.Panels.Pop, onComplete),
            },
            new RunGain(_theme, training, training.Entry.coin) { Y = 630 });
    }

    protected override void OnUpdate() => _teacher.Continue();

    private void OfferRuns(Training training)
    {
        ActivitySetting.Entry entry = training.Entry;
        PayButton[] ways =
        [
            new(_theme, TrainingTexts.Usual, training, entry.coin, new Price(entry.coin.cost)) { Name = "coin" },
            new(_theme, TrainingTexts.Intensive, training, entry.kupon, new Price(Ticket: entry.kupon.cost)) { Name = "kupon" },
            new(_theme, TrainingTexts.Advertisement, training, entry.ads, default) { Name = "ads" },
        ];
        foreach (PayButton way in ways) way.Clicked = () => Use(training, way);
        _teacher.Say(entry.says.before);
        Show(training,
            new RunCard(_theme, training),
            new HelpfulClothes(_theme, training.Stat),
            new Row { X = -16, Y = 460, Spacing = 16, Children = ways },
            new CloseButton(_theme, UISystem.Panels.Pop) { Name = "close" });
    }

    private void OfferCard(Training training)
    {
        _teacher.Say(training.Entry.says.card);
        var price = new Price(GLOBAL.ActivitySetting.perpusMemberCost);
        Show(training,
            new LibraryOffer(_theme, price, button => BuyPerpusMember(training, price, button)),
            new CloseButton(_theme, UISystem.Panels.Pop) { Name = "close" });
    }

    private void Show(Training training, params Element[] offer)
    {
        string icon = $"{training.Stat}".ToLowerInvariant();
        _offer.Children =
        [
            new Panel(_theme, training.Stat.GetStatLabel(), icon, isIndigo: true)
            {
                Width = Length.Fill,
                Height = Length.Fill,
                Children = offer,
            },
        ];
    }

    /// <summary>Pays for a training and starts it. If it has already started, a second press costs nothing.</summary>
    private void Use(Training training, PayButton way)
    {
        if (!way.Price.CanAfford()) Refuse(way, training.Entry.says.poor);
        else if (Training.IsTooTiredFor(way.Act)) Refuse(way, training.Entry.says.tired);
        else if (way.Act == training.Entry.ads) SystemLocator.Get<ActivityPanels>()!.WatchFor(training);
        else if (training.Begin(way.Act))
        {
            GLOBAL.SoundLibrary.button.PlaySound();
            way.Price.Pay();
            _purse.Refresh();
        }
    }

    private void BuyPerpusMember(Training training, Price price, Element button)
    {
        if (!price.CanAfford())
        {
            Refuse(button, training.Entry.says.poor);
            return;
        }
        GLOBAL.SoundLibrary.button.PlaySound();
        price.Pay();
        _purse.Refresh();
        GLOBAL.LibraryMember = true;
        OfferRuns(training);
        Run(IgnoreDoubleClick());
    }

    /// <summary>
    /// Ignores input for a moment: the second click of a double click on the card would start the training that appears in its
    /// place.
    /// </summary>
    private IEnumerator IgnoreDoubleClick()
    {
        _offer.IsTouchable = false;
        try
        {
            yield return Wait.Seconds(LookSeconds);
        }
        finally
        {
            _offer.IsTouchable = true; // also if the panel has been closed
        }
    }

    private void Refuse(Element asked, string words)
    {
        ButtonSound.Error.Play();
        asked.Shake();
        _teacher.Say(words);
    }
}
