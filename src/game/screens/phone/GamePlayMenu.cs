using actor;
using chat;
using core;
using cutscene;
using outfit;
using phone;
using player;
using quest;
using time;
using userInterface;

namespace screens;

/// <summary>Her phone: it greets her, says where something new waits, and opens all that is not done on foot.</summary>
public sealed class GamePlayMenu : ContentView
{
    private readonly PhoneFrame _phone;
    private readonly AppButton _chat;
    private readonly AppButton _quests;
    private readonly AppButton _people;

    public GamePlayMenu(Kit kit)
    {
        AppButton Soon(string color, string icon, string name) => new(kit, new SoonButton(kit, icon, $"app-{color}") { Name = icon }, name);

        AppButton Open<T>(string color, string icon, string name) where T : ContentView
        {
            var button = new IconButton(kit, icon, $"app-{color}")
            {
                Name = icon,
                Sound = ButtonSound.Open,
                Type = ButtonType.Push,
                TargetType = typeof(T),
            };
            return new AppButton(kit, button, name);
        }

        _phone = new PhoneFrame(kit) { Name = "phoneFrame", Anchor = Anchor.Middle, HomeClicked = UISystem.Panels.Pop };
        _phone.Add(new CloseButton(kit, UISystem.Panels.Pop) { Name = "close", X = 24, Y = -8 });
        _phone.Add(new UIButton
        {
            Name = "settings",
            Look = new ButtonLook(kit.Icon("settings")) { HoverScale = 1.1f, PressedScale = 0.95f },
            Anchor = Anchor.TopRight,
            X = -93,
            Y = 110,
            Sound = ButtonSound.Open,
            Type = ButtonType.Push,
            TargetType = typeof(SettingsMenu),
        });
        _phone.Page.Children =
        [
            new Grid
            {
                X = 38,
                Y = 38,
                Columns = 3,
                Children =
                [
                    _chat = Open<ChatPanel>("sky", "chat", PhoneTexts.Chat),
                    _quests = Open<QuestPanel>("butter", "quest", PhoneTexts.Quest),
                    _people = Soon("rose", "people", PhoneTexts.People),
                    Soon("mint", "map", PhoneTexts.Map),
                    Soon("butter", "gift", PhoneTexts.Gift),
                    Open<GalleryView>("sky", "gallery", PhoneTexts.Gallery),
                    Open<PlayerStatPanel>("rose", "profile", PhoneTexts.Profile),
                    Open<DressPanel>("mint", "clothes", PhoneTexts.Clothes),
                    Soon("butter", "ride", PhoneTexts.Ride),
                ],
            },
        ];
        Children = [kit.Shade(), _phone];
    }

    // The village stands still meanwhile: nothing of this changes while she looks at it.
    public override void Show()
    {
        MenuNotificationState news = SystemLocator.NotificationState;
        _phone.Time = GLOBAL.CurrentTime.ToString();
        _phone.Date = Date.Now.GetShortDateLabel();
        _phone.Greeting = PhoneTexts.Greeting(GLOBAL.CurrentTime.DayTime()).GetText(GLOBAL.Player.Name);
        _chat.Button.Badge.Count = news.ChatActors.Count;
        _quests.Button.Badge.Count = news.Quests.Count;
        _people.Button.Badge.Count = news.NewActors.Count;
        base.Show();
    }
}
