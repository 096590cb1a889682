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
    private const float IgnoreInputSeconds = 0.4f;

    private readonly UITheme _theme;
    private readonly WalletView _walletView;
    private readonly KeeperView _teacher;
    private readonly ServiceArea _content = new();

    public SkillActivity(UITheme theme)
    {
        _theme = theme;
        _walletView = new WalletView(theme);
        _teacher = new KeeperView(theme);
        Children =
        [
            theme.CreateBackdrop(),
            new ScreenPage { Anchor = Anchor.Bottom, Children = [_teacher, _content] },
            _walletView,
        ];
    }

    public void Set(ActivityType activity)
    {
        var training = new Training(activity);
        _teacher.Show(training.Teacher);
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        if (training.NeedsLibraryCard) ShowLibraryCard(training);
        else ShowSessions(training);
    }

    /// <summary>Starts a tutorial with one free training. When the training is over, the panel closes and the callback runs.</summary>
    public void SetTutorial(ActivityType activity, Action onComplete)
    {
        var training = new Training(activity);
        _teacher.Show(training.Teacher);
        _teacher.Say(training.Entry.says.before);
        Show(training,
            new SessionCostCard(_theme, training),
            new HelpfulClothes(_theme, training.Stat),
            new TextButton(_theme, TrainingTexts.Begin, isMain: true)
            {
                Name = "train",
                Shortcut = Key.Enter,
                Anchor = Anchor.Top,
                Y = 490,
                Width = 416,
                Height = 120,
                Clicked = () => training.BeginInTutorial(whileDark: UISystem.Panels.Pop, onComplete),
            },
            new SessionGainView(_theme, training, training.Entry.coin) { Y = 630 });
    }

    protected override void OnUpdate() => _teacher.UpdateText();

    private void ShowSessions(Training training)
    {
        ActivitySetting.Entry entry = training.Entry;
        PayButton[] payButtons =
        [
            new(_theme, TrainingTexts.Regular, training, entry.coin, new Price(entry.coin.cost)) { Name = "coin" },
            new(_theme, TrainingTexts.Intensive, training, entry.kupon, new Price(Ticket: entry.kupon.cost)) { Name = "ticket" },
            new(_theme, TrainingTexts.Advertisement, training, entry.ads, default) { Name = "ads" },
        ];
        foreach (PayButton payButton in payButtons) payButton.Clicked = () => Use(training, payButton);
        _teacher.Say(entry.says.before);
        Show(training,
            new SessionCostCard(_theme, training),
            new HelpfulClothes(_theme, training.Stat),
            new Row { X = -16, Y = 460, Spacing = 16, Children = payButtons },
            new CloseButton(_theme, UISystem.Panels.Pop) { Name = "close" });
    }

    private void ShowLibraryCard(Training training)
    {
        _teacher.Say(training.Entry.says.card);
        var price = new Price(GLOBAL.ActivitySetting.perpusMemberCost);
        Show(training,
            new LibraryOffer(_theme, price, button => BuyPerpusMember(training, price, button)),
            new CloseButton(_theme, UISystem.Panels.Pop) { Name = "close" });
    }

    private void Show(Training training, params Element[] elements)
    {
        string icon = $"{training.Stat}".ToLowerInvariant();
        _content.Children =
        [
            new PaperWindow(_theme, training.Stat.GetStatLabel(), icon, isIndigo: true)
            {
                Width = Length.Fill,
                Height = Length.Fill,
                Children = elements,
            },
        ];
    }

    /// <summary>
    /// Starts a training and takes its price, or shows the advertisement first. If the player has too little money or energy, the teacher
    /// says so instead. If a training has already started, a second press costs nothing.
    /// </summary>
    private void Use(Training training, PayButton payButton)
    {
        if (!payButton.Price.CanAfford()) Refuse(payButton, training.Entry.says.poor);
        else if (Training.IsTooTiredFor(payButton.Session)) Refuse(payButton, training.Entry.says.tired);
        else if (payButton.Session == training.Entry.ads) SystemLocator.Get<ActivityPanels>()!.StartAdvertisement(training);
        else if (training.Begin(payButton.Session))
        {
            GLOBAL.SoundLibrary.button.PlaySound();
            payButton.Price.Pay();
            _walletView.Refresh();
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
        _walletView.Refresh();
        GLOBAL.LibraryMember = true;
        ShowSessions(training);
        Run(IgnoreDoubleClick());
    }

    /// <summary>
    /// Ignores input for a moment: the second click of a double click on the card would start the training that appears in its
    /// place.
    /// </summary>
    private IEnumerator IgnoreDoubleClick()
    {
        _content.IsTouchable = false;
        try
        {
            yield return Wait.Seconds(IgnoreInputSeconds);
        }
        finally
        {
            _content.IsTouchable = true; // also if the panel has been closed
        }
    }

    private void Refuse(Element button, string line)
    {
        ButtonSound.Error.Play();
        button.Shake();
        _teacher.Say(line);
    }
}
