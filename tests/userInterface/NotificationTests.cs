/*
 * Checks how GameNotification queues texts and actions and when it lets them out. OnNotification
 * adds a text that becomes a banner, RunWhenFree adds an action, and the callbacks CheckPlayerBusy
 * and CheckPopUpOpen hold them back. A banner is a child of the component while it is on screen,
 * so the tests count and read the children after advancing the time. The callbacks read local
 * variables of the test, which changes them to begin or end a cutscene, dialogue or pop-up.
 */
namespace userInterface.tests;

public sealed class NotificationTests : IDisposable
{
    private const string First = "Anggi: Jadi pinjam kursi?", Second = "Lunas!";

    // Longer than a short notification stays, whether another one waits or not.
    private const float ShortNotificationSeconds = 2.4f;

    // Takes 4.4 seconds to read, and stays for 7.9 if no other waits.
    private static readonly string s_longText = new('.', 80);

    private readonly TestStage _testStage = new();
    private readonly UITheme _theme;

    public NotificationTests() => _theme = new UITheme(_testStage.Stage);

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Notifications_appear_one_after_the_other()
    {
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme));
        _testStage.Step();

        notifications.OnNotification(First, _theme.Icon("chat").Picture);
        notifications.OnNotification(Second, icon: null);
        _testStage.Play(seconds: 1);
        // A banner gets an image only if a picture was passed, hence one icon here and none for
        // the second text.
        Assert.Equal((First, 1), GetTextAndIconCount());

        // The first banner must have left by 3.4 seconds in total, and the second by 5.8.
        _testStage.Play(ShortNotificationSeconds);
        Assert.Equal((Second, 0), GetTextAndIconCount());
        _testStage.Play(ShortNotificationSeconds);
        Assert.Empty(notifications.Children);

        (string Text, int IconCount) GetTextAndIconCount()
        {
            // Single also checks that the two banners don't overlap in time.
            IReadOnlyList<Element> parts = Assert.Single(notifications.Children).Children;
            return (parts.OfType<Label>().Single().Text, parts.OfType<Image>().Count());
        }
    }

    [Fact]
    public void Notification_slides_in_from_the_right_edge_of_the_screen()
    {
        const float screenWidth = 1920, margin = 28;
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme));
        _testStage.Step();

        notifications.OnNotification(First, icon: null);
        Element banner = Assert.Single(notifications.Children);
        // Checked without a step: the banner exists at once, with its left edge on the right edge
        // of the screen, so none of it is visible yet.
        Assert.Equal(screenWidth, banner.BoundsIn(notifications.Root).X);

        _testStage.Play(seconds: 1);
        // The banner comes to rest with its right edge at 1920 - 28 = 1892.
        Assert.Equal(screenWidth - margin, banner.BoundsIn(notifications.Root).Right);
    }

    [Fact]
    public void Notification_stays_longer_if_no_other_is_waiting()
    {
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme));
        _testStage.Step();
        notifications.OnNotification(s_longText, icon: null);
        // 7 seconds lie between the reading time of 4.4 and the full stay of 7.9, so the text is
        // still there only because nothing waits.
        _testStage.Play(seconds: 7);
        Assert.Equal(s_longText, ShownText(notifications));

        // The reading time is already over, so this arrival ends the long text's stay right away
        // rather than at 7.9 seconds.
        notifications.OnNotification(Second, icon: null);
        _testStage.Play(seconds: 0.5f); // the first one slides out
        Assert.Equal(Second, ShownText(notifications));
    }

    [Fact]
    public void Notification_makes_room_for_the_next_one_when_there_was_time_to_read_it()
    {
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme));
        _testStage.Step();
        notifications.OnNotification(s_longText, icon: null);
        notifications.OnNotification(Second, icon: null);
        // With another text waiting from the start, the long one stays for its reading time of 4.4
        // seconds: it is still there at 4.3, and replaced by 4.9.
        _testStage.Play(seconds: 4.3f);
        Assert.Equal(s_longText, ShownText(notifications));

        _testStage.Play(seconds: 0.6f);
        Assert.Equal(Second, ShownText(notifications));
    }

    [Fact]
    public void Pop_ups_open_one_by_one_and_notifications_wait_for_them()
    {
        bool isPopUpOpen = false;
        GameNotification notifications =
            _testStage.Add("messages").Add(new GameNotification(_theme) { CheckPopUpOpen = () => isPopUpOpen });
        _testStage.Step();
        notifications.OnNotification(First, icon: null);
        notifications.OnNotification(Second, icon: null);
        int openedCount = 0;
        for (int i = 0; i < 3; i++) notifications.RunWhenFree(OpenPopUp);
        _testStage.Play(seconds: 10);
        // The first action opened a pop-up, and that holds the other two actions for the whole 10
        // seconds.
        Assert.Equal(1, openedCount);

        isPopUpOpen = false;
        _testStage.Step();
        Assert.Equal(2, openedCount);
        // Had the notifications not waited for the pop-up, both short texts would have come and
        // gone within the 10 seconds.
        Assert.Equal(First, ShownText(notifications));

        void OpenPopUp()
        {
            openedCount++;
            // The component sees this through CheckPopUpOpen before it runs the next action, which
            // is what keeps the pop-ups apart.
            isPopUpOpen = true;
        }
    }

    [Fact]
    public void Notifications_and_actions_wait_for_the_end_of_a_cutscene()
    {
        bool isCutscenePlaying = true;
        GameNotification notifications = AddNotifications(checkPlayerBusy: () => isCutscenePlaying);
        int runCount = 0;
        notifications.OnNotification(First, icon: null);
        notifications.RunWhenFree(() => runCount++);
        _testStage.Play(seconds: 1);
        // Neither the banner nor the action may get through while the player is busy; both follow
        // within a second after that ends.
        Assert.Equal((0, 0), (notifications.Children.Count, runCount));

        isCutscenePlaying = false;
        _testStage.Play(seconds: 1);
        Assert.Equal((1, 1), (notifications.Children.Count, runCount));
    }

    [Fact]
    public void Feedback_is_shown_during_a_cutscene()
    {
        GameNotification notifications = AddNotifications(checkPlayerBusy: static () => true);
        _testStage.Step();

        // Unlike OnNotification, ShowFeedback doesn't wait for CheckPlayerBusy, which is
        // constantly true here.
        notifications.ShowFeedback("Penuh!", icon: null);

        _testStage.Play(seconds: 1);
        Assert.Single(notifications.Children);
    }

    [Fact]
    public void Waiting_notifications_and_actions_are_cleared_for_a_new_game()
    {
        bool isCutscenePlaying = true;
        GameNotification notifications = AddNotifications(checkPlayerBusy: () => isCutscenePlaying);
        int runCount = 0;
        notifications.OnNotification(First, icon: null);
        notifications.RunWhenFree(() => runCount++);

        // Clear has to empty both queues while they are held. Otherwise the text and the action
        // would come out as soon as the cutscene ends, as in the test above.
        notifications.Clear();

        isCutscenePlaying = false;
        _testStage.Play(seconds: 1);
        Assert.Equal((0, 0), (notifications.Children.Count, runCount));
    }

    [Fact]
    public void Notification_interrupted_by_dialogue_is_shown_again_first()
    {
        string[] texts = ["Eh!", "Jadi pinjam?", "Kursinya."];
        bool isDialogOpen = false;
        GameNotification notifications = AddNotifications(checkPlayerBusy: () => isDialogOpen);
        _testStage.Step();
        foreach (string text in texts) notifications.OnNotification(text, icon: null);
        // Long enough for the first banner to appear, but too short for it to finish.
        _testStage.Play(seconds: 0.5f);
        isDialogOpen = true;
        _testStage.Play(seconds: 0.5f);
        // A banner that is already on screen is taken away when the player becomes busy, not just
        // kept from starting.
        Assert.Empty(notifications.Children);
        isDialogOpen = false;

        // The interrupted text returns to the front of the queue. At the back, the order would be
        // "Jadi pinjam?", "Kursinya.", "Eh!".
        Assert.Equal(texts, ReadBanners(notifications));
    }

    private static string ShownText(GameNotification notifications) =>
        Assert.Single(notifications.Children).Children.OfType<Label>().Single().Text;

    /// <summary>
    /// The callback is asked again as time passes, so a test can pass a lambda over a variable and
    /// change that later.
    /// </summary>
    private GameNotification AddNotifications(Func<bool> checkPlayerBusy) =>
        _testStage.Add("messages").Add(new GameNotification(_theme) { CheckPlayerBusy = checkPlayerBusy });

    /// <summary>Returns all notifications of the next 12 seconds.</summary>
    private List<string> ReadBanners(GameNotification notifications)
    {
        List<string> texts = [];
        for (int seconds = 0; seconds < 12; seconds++)
        {
            _testStage.Play(seconds: 1);
            IEnumerable<string> shown = notifications.Children.Select(static banner => banner.Children.OfType<Label>().Single().Text);
            // A banner seen in several samples is added once, because the last recorded text is
            // left out: "Eh!", "Eh!", "Jadi pinjam?" gives two entries. Two equal texts in a row
            // would also count as one, so callers need texts that differ.
            texts.AddRange(shown.Except(texts.TakeLast(1)));
        }
        return texts;
    }
}
