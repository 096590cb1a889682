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

/// <summary>The home screen of the phone: a greeting, the time, and a button for each app, with a badge that counts what is new.</summary>
public sealed class GamePlayMenu : ContentView
{
    private readonly UITheme _theme;
    private readonly PhoneFrame _phone;
    private readonly Grid _buttons;
    private readonly AppButton _chat;
    private readonly AppButton _quests;
    private readonly AppButton _people;
    private readonly AppButton _rewards;

    // Visible if all messages are read and one of them waits for an answer.
    private readonly Image _answerIcon;

    public GamePlayMenu(UITheme theme)
    {
        _theme = theme;
        _chat = CreateAppButton<ChatPanel>("sky", "chat", PhoneTexts.Chat);
        _quests = CreateAppButton<QuestPanel>("butter", "quest", PhoneTexts.Quest);
        _people = CreateAppButton<PhoneUINpc>("rose", "people", PhoneTexts.People);
        _rewards = CreateAppButton<DailyRewardPanel>("butter", "gift", PhoneTexts.Rewards);
        _answerIcon = new Image(theme.Icon("pen")) { Name = "pen", Anchor = Anchor.TopRight, X = 16, Y = -16, Width = 56, Height = 56 };
        _chat.Button.Add(_answerIcon);
        _buttons = CreateButtons();
        _phone = new PhoneFrame(theme) { Name = "phoneFrame", Anchor = Anchor.Center, HomeClicked = UISystem.Panels.Pop };
        _phone.Add(new CloseButton(theme, UISystem.Panels.Pop) { Name = "close", X = 24, Y = -8 });
        _phone.Add(CreateSettingsButton());
        _phone.Page.Children = [_buttons];
        Children = [theme.CreateBackdrop(), _phone];
    }

    /// <summary>Whether a tutorial is active.</summary>
    public bool IsTutorial { get; private set; }

    /// <summary>Starts a tutorial in which the player can open only one of the apps.</summary>
    /// <param name="index">The position of the app's button, such as <see cref="PhoneButton.FastTravel"/>.</param>
    /// <param name="onComplete">Runs when the player has opened the app.</param>
    public void SetTutorial(int index, Action? onComplete)
    {
        IsTutorial = true;
        for (int i = 0; i < _buttons.Children.Count; i++)
        {
            IconButton button = ((AppButton)_buttons.Children[i]).Button;
            button.IsEnabled = i == index;
            if (i == index) button.Clicked += onComplete;
        }
    }

    // Game time is paused while the phone is open, so nothing has to be updated later.
    public override void Show()
    {
        MenuNotificationState notifications = SystemLocator.NotificationState;
        _phone.Time = GLOBAL.CurrentTime.ToString();
        _phone.Date = Date.Now.GetShortDateLabel();
        _phone.Greeting = PhoneTexts.Greeting(GLOBAL.CurrentTime.Phase()).GetText(GLOBAL.Player.Name);
        _chat.Button.Badge.Count = notifications.ChatActors.Count;
        _answerIcon.IsVisible = notifications.ChatActors.Count == 0
            && SystemLocator.ChatSystem.Conversations.Values.Any(static chat => chat.Answers is not null);
        _quests.Button.Badge.Count = notifications.Quests.Count;
        _people.Button.Badge.Count = notifications.NewActors.Count;
        base.Show();
        Run(CheckForReward());
    }

    /// <summary>
    /// Marks the button for daily rewards if there is one today. Until the server has answered, the last known state is shown.
    /// </summary>
    private IEnumerator CheckForReward()
    {
        DailyRewardSystem rewardSystem = SystemLocator.Get<DailyRewardSystem>()!;
        UpdateBadge();
        WaitTask<Result> request = rewardSystem.RequestRewards();
        yield return request;
        UpdateBadge();

        void UpdateBadge() => _rewards.Button.Badge.Count = rewardSystem.CanTake ? 1 : 0;
    }

    private UIButton CreateSettingsButton() => new()
    {
        Name = "settings",
        Look = _theme.IconLook("settings"),
        Anchor = Anchor.TopRight,
        X = -93,
        Y = 110,
        Sound = ButtonSound.Open,
        Type = ButtonType.Push,
        TargetType = typeof(SettingsMenu),
    };

    // Nine buttons fill the screen of the phone.
    private Grid CreateButtons() => new()
    {
        X = 38,
        Y = 38,
        Columns = 3,
        Children =
        [
            _chat,
            _quests,
            _people,
            CreateMapButton("mint", "map", PhoneTexts.Map),
            _rewards,
            CreateAppButton<GalleryView>("sky", "gallery", PhoneTexts.Gallery),
            CreateAppButton<PlayerStatPanel>("rose", "profile", PhoneTexts.Profile),
            CreateAppButton<DressPanel>("mint", "clothes", PhoneTexts.Clothes),
            CreateMapButton("butter", "ride", PhoneTexts.Ride),
        ],
    };

    private AppButton CreateAppButton<T>(string color, string icon, string name) where T : ContentView =>
        CreateButton(color, icon, name, static () => UISystem.Panels.Push<T>());

    /// <summary>
    /// Creates a button that opens the map. There are two, for finding the way and for rides, so the map's title is the name of
    /// the button.
    /// </summary>
    private AppButton CreateMapButton(string color, string icon, string name) =>
        CreateButton(color, icon, name, () => UISystem.Panels.Push<MapView>(map => map.Title = name));

    private AppButton CreateButton(string color, string icon, string name, Action open)
    {
        var button = new IconButton(_theme, icon, $"app-{color}") { Name = icon, Sound = ButtonSound.Open, Clicked = open };
        return new AppButton(_theme, button, name);
    }
}

/// <summary>Positions of the buttons on the phone's home screen, counted from 0.</summary>
public enum PhoneButton { FastTravel = 8 }
