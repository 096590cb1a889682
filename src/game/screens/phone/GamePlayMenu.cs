using System.Collections;
using actor;
using chat;
using core;
using outfit;
using phone;
using player;
using time;
using tovarine.util;
using userInterface;

namespace screens;

/// <summary>Her phone: it greets her, says where something new waits, and opens all that is not done on foot.</summary>
public sealed class GamePlayMenu : ContentView
{
    private readonly Kit _kit;
    private readonly PhoneFrame _phone;
    private readonly Grid _buttons;
    private readonly AppButton _chat;
    private readonly AppButton _quests;
    private readonly AppButton _people;
    private readonly AppButton _gift;

    // She has read all there is, and somebody waits for her answer.
    private readonly Image _pen;

    public GamePlayMenu(Kit kit)
    {
        _kit = kit;
        _chat = Opener<ChatPanel>("sky", "chat", PhoneTexts.Chat);
        _quests = Opener<QuestPanel>("butter", "quest", PhoneTexts.Quest);
        _people = Opener<PhoneUINpc>("rose", "people", PhoneTexts.People);
        _gift = Opener<DailyRewardPanel>("butter", "gift", PhoneTexts.Gift);
        _pen = new Image(kit.Icon("pen")) { Name = "pen", Anchor = Anchor.TopRight, X = 16, Y = -16, Width = 56, Height = 56 };
        _chat.Button.Add(_pen);
        _buttons = Buttons();
        _phone = new PhoneFrame(kit) { Name = "phoneFrame", Anchor = Anchor.Middle, HomeClicked = UISystem.Panels.Pop };
        _phone.Add(new CloseButton(kit, UISystem.Panels.Pop) { Name = "close", X = 24, Y = -8 });
        _phone.Add(SettingsButton());
        _phone.Page.Children = [_buttons];
        Children = [kit.Shade(), _phone];
    }

    /// <summary>She is shown what it is good for.</summary>
    public bool IsLesson { get; private set; }

    /// <summary>She is shown one of the buttons: no other can be pressed.</summary>
    /// <param name="index">Its place, such as <see cref="PhoneButton.FastTravel"/>.</param>
    /// <param name="onComplete">Runs when she has pressed it.</param>
    public void SetTutorial(int index, Action? onComplete)
    {
        IsLesson = true;
        for (int i = 0; i < _buttons.Children.Count; i++)
        {
            IconButton button = ((AppButton)_buttons.Children[i]).Button;
            button.IsEnabled = i == index;
            if (i == index) button.Clicked += onComplete;
        }
    }

    // The village stands still meanwhile: nothing of this changes while she looks at it.
    public override void Show()
    {
        MenuNotificationState news = SystemLocator.NotificationState;
        _phone.Time = GLOBAL.CurrentTime.ToString();
        _phone.Date = Date.Now.GetShortDateLabel();
        _phone.Greeting = PhoneTexts.Greeting(GLOBAL.CurrentTime.Phase()).GetText(GLOBAL.Player.Name);
        _chat.Button.Badge.Count = news.ChatActors.Count;
        _pen.IsVisible = news.ChatActors.Count == 0
            && SystemLocator.ChatSystem.Conversations.Values.Any(static chat => chat.Answers is not null);
        _quests.Button.Badge.Count = news.Quests.Count;
        _people.Button.Badge.Count = news.NewActors.Count;
        base.Show();
        Run(LookForPresent());
    }

    /// <summary>Until there is an answer, what she has last heard of it holds.</summary>
    private IEnumerator LookForPresent()
    {
        DailyRewardSystem presents = SystemLocator.Get<DailyRewardSystem>()!;
        Mark();
        WaitTask<Result> looking = presents.Open();
        yield return looking;
        Mark();

        void Mark() => _gift.Button.Badge.Count = presents.CanTake ? 1 : 0;
    }

    private UIButton SettingsButton() => new()
    {
        Name = "settings",
        Look = _kit.IconLook("settings"),
        Anchor = Anchor.TopRight,
        X = -93,
        Y = 110,
        Sound = ButtonSound.Open,
        Type = ButtonType.Push,
        TargetType = typeof(SettingsMenu),
    };

    // Nine fill the phone.
    private Grid Buttons() => new()
    {
        X = 38,
        Y = 38,
        Columns = 3,
        Children =
        [
            _chat,
            _quests,
            _people,
            MapOpener("mint", "map", PhoneTexts.Map),
            _gift,
            Opener<GalleryView>("sky", "gallery", PhoneTexts.Gallery),
            Opener<PlayerStatPanel>("rose", "profile", PhoneTexts.Profile),
            Opener<DressPanel>("mint", "clothes", PhoneTexts.Clothes),
            MapOpener("butter", "ride", PhoneTexts.Ride),
        ],
    };

    private AppButton Opener<T>(string color, string icon, string name) where T : ContentView =>
        App(color, icon, name, static () => UISystem.Panels.Push<T>());

    /// <summary>It shows her the way, and it calls a ride: what she came for stands over it.</summary>
    private AppButton MapOpener(string color, string icon, string name) =>
        App(color, icon, name, () => UISystem.Panels.Push<MapView>(map => map.Title = name));

    private AppButton App(string color, string icon, string name, Action open)
    {
        var button = new IconButton(_kit, icon, $"app-{color}") { Name = icon, Sound = ButtonSound.Open, Clicked = open };
        return new AppButton(_kit, button, name);
    }
}

/// <summary>The places of the buttons on her phone, counted from 0.</summary>
public enum PhoneButton { FastTravel = 8 }
