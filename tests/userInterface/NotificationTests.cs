using System.Numerics;
using actor;
using engine.tests;

namespace userInterface.tests;

public sealed class NotificationTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly UITheme _theme;

    public NotificationTests() => _theme = new UITheme(_testStage.Stage);

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Notifications_appear_one_after_the_other()
    {
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme));
        _testStage.Step();

        notifications.OnNotification("Anggi: Jadi pinjam kursi?", _theme.Icon("chat").Picture);
        notifications.OnNotification("Lunas!", icon: null);
        Assert.Equal(1920, Assert.Single(notifications.Children).BoundsIn(notifications.Root).X);
        _testStage.Play(seconds: 1);
        Assert.Equal(("Anggi: Jadi pinjam kursi?", 1), Shown());
        Assert.Equal(1920 - 28, notifications.Children[0].BoundsIn(notifications.Root).Right);

        _testStage.Play(seconds: 2.4f);
        Assert.Equal(("Lunas!", 0), Shown());
        _testStage.Play(seconds: 2.4f);
        Assert.Empty(notifications.Children);

        (string Text, int Icons) Shown()
        {
            IReadOnlyList<Element> parts = Assert.Single(notifications.Children).Children;
            return (parts.OfType<Label>().Single().Text, parts.OfType<Image>().Count());
        }
    }

    [Fact]
    public void Notification_stays_longer_if_no_other_is_waiting()
    {
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme));
        _testStage.Step();
        string long1 = $"Satu {new string('.', 75)}", long2 = $"Dua {new string('.', 76)}";

        notifications.OnNotification(long1, icon: null);
        Assert.Equal(long1, TextAfter(seconds: 7));
        notifications.OnNotification(long2, icon: null);
        Assert.Equal(long2, TextAfter(seconds: 0.5f));
        notifications.OnNotification("Lunas!", icon: null);
        Assert.Equal(long2, TextAfter(seconds: 3.8f));
        Assert.Equal("Lunas!", TextAfter(seconds: 0.7f));

        string TextAfter(float seconds)
        {
            _testStage.Play(seconds);
            return notifications.Children[0].Children.OfType<Label>().Single().Text;
        }
    }

    [Fact]
    public void Pop_ups_open_one_by_one_and_notifications_wait_for_them()
    {
        bool isCovered = false;
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme) { IsPopUpOpen = () => isCovered });
        _testStage.Step();
        notifications.OnNotification("Eh!", icon: null);
        notifications.OnNotification("Jadi pinjam?", icon: null);
        int opened = 0;
        for (int popUps = 0; popUps < 3; popUps++) notifications.RunWhenFree(Open);
        _testStage.Play(seconds: 10);
        Assert.Equal(1, opened);

        isCovered = false;
        _testStage.Step();
        Assert.Equal(2, opened);
        Assert.Equal("Eh!", Assert.Single(notifications.Children).Children.OfType<Label>().Single().Text);

        void Open() => (opened, isCovered) = (opened + 1, true);
    }

    [Fact]
    public void Notifications_wait_for_the_end_of_a_cutscene_and_are_cleared_for_a_new_game()
    {
        bool isDeferred = true;
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme) { ShouldDefer = () => isDeferred });
        int timesCalled = 0;
        AddBoth();
        _testStage.Play(seconds: 1);
        Assert.Equal((0, 0), (notifications.Children.Count, timesCalled));

        isDeferred = false;
        _testStage.Play(seconds: 1);
        Assert.Equal((1, 1), (notifications.Children.Count, timesCalled));

        isDeferred = true;
        _testStage.Step();
        Assert.Empty(notifications.Children); // the notification will be shown again
        notifications.ShowFeedback("Penuh!", icon: null); // replies are shown in tutorials, too
        _testStage.Play(seconds: 1);
        Assert.Single(notifications.Children);
        AddBoth();
        notifications.Clear();
        isDeferred = false;
        _testStage.Play(seconds: 4);
        Assert.Equal((0, 1), (notifications.Children.Count, timesCalled));

        void AddBoth()
        {
            notifications.OnNotification("Lunas!", icon: null);
            notifications.RunWhenFree(() => timesCalled++);
        }
    }

    [Fact]
    public void Notification_interrupted_by_dialogue_is_shown_again_first()
    {
        bool isDeferred = false;
        GameNotification notifications = _testStage.Add("messages").Add(new GameNotification(_theme) { ShouldDefer = () => isDeferred });
        _testStage.Step();
        foreach (string line in (string[])["Eh!", "Jadi pinjam?", "Kursinya."]) notifications.OnNotification(line, icon: null);
        _testStage.Play(seconds: 0.5f);
        isDeferred = true;
        _testStage.Play(seconds: 0.5f);
        isDeferred = false;

        Assert.Equal(["Eh!", "Jadi pinjam?", "Kursinya."], ReadBanners(notifications));
    }

    [Fact]
    public void Floating_texts_appear_one_after_the_other()
    {
        FloatingSpawner floatingSpawner = _testStage.Add("head").Add(new FloatingSpawner(_theme));
        var label = (Label)floatingSpawner.Children[0];

        floatingSpawner.Emit("", null);
        floatingSpawner.Emit("Kebugaran +2", null);
        floatingSpawner.Emit("Stamina +15", null);
        _testStage.Play(seconds: 1);
        Assert.Equal(("Kebugaran +2", 1, Vector2.Zero), (label.Text, label.Opacity, label.Shift));
        _testStage.Play(seconds: 0.3f);
        Assert.Equal(("Stamina +15", 1), (label.Text, label.Opacity)); // no fade between two texts

        _testStage.Play(seconds: 1.2f);
        Assert.InRange(label.Opacity, 0.01f, 0.99f);
        floatingSpawner.Emit("Naik level!", null); // replaces a fading text at once
        Assert.Equal("Naik level!", label.Text);

        floatingSpawner.Emit("Jorannya kutinggal di peti Ibu, dan ikannya sudah siap.", null);
        _testStage.Play(seconds: 6);
        Assert.Equal(1, label.Opacity); // long texts stay longer
        floatingSpawner.ShowsQueuedTexts = false; // as in a cutscene
        _testStage.Play(seconds: 0.1f);
        Assert.InRange(label.Opacity, 0.01f, 0.99f);
        floatingSpawner.Emit("Kenyang!", null);
        Assert.Equal("Kenyang!", label.Text);
    }

    [Fact]
    public void Prompt_replaces_current_floating_text_until_its_condition_ends_and_others_wait()
    {
        FloatingSpawner floatingSpawner = _testStage.Add("head").Add(new FloatingSpawner(_theme));
        var label = (Label)floatingSpawner.Children[0];
        bool isValid = true;
        floatingSpawner.Emit("Kebugaran +2", null);
        _testStage.Play(seconds: 0.5f);

        floatingSpawner.Prompt("Apel: ke mana?", () => isValid);
        floatingSpawner.Emit("Stamina +15", null);
        Assert.Equal("Apel: ke mana?", label.Text);
        _testStage.Play(seconds: 9);
        Assert.Equal(("Apel: ke mana?", 1), (label.Text, label.Opacity));

        isValid = false;
        _testStage.Step();
        Assert.Equal("Stamina +15", label.Text);
        _testStage.Play(seconds: 3);
        Assert.Equal(0, label.Opacity);
    }

    [Fact]
    public void Interrupted_floating_texts_continue_with_the_next_one()
    {
        FloatingSpawner floatingSpawner = _testStage.Add("head").Add(new FloatingSpawner(_theme));
        var label = (Label)floatingSpawner.Children[0];
        floatingSpawner.Emit("Kebugaran +2", null);
        floatingSpawner.Emit("Stamina +15", null);
        _testStage.Play(seconds: 0.5f);

        floatingSpawner.Object.IsActive = false;
        floatingSpawner.Object.IsActive = true;
        _testStage.Play(seconds: 2);
        Assert.Equal(("Kebugaran +2", 0), (label.Text, label.Opacity));

        floatingSpawner.Emit("Naik level!", null);
        Assert.Equal("Stamina +15", label.Text);

        floatingSpawner.Object.IsActive = false;
        floatingSpawner.Clear();
        floatingSpawner.Object.IsActive = true;
        floatingSpawner.Emit("Kenyang!", null);
        Assert.Equal("Kenyang!", label.Text);
    }

    /// <summary>All notifications of the next 12 seconds.</summary>
    private List<string> ReadBanners(GameNotification notifications)
    {
        List<string> texts = [];
        for (int seconds = 0; seconds < 12; seconds++)
        {
            _testStage.Play(seconds: 1);
            IEnumerable<string> shown = notifications.Children.Select(static banner => banner.Children.OfType<Label>().Single().Text);
            texts.AddRange(shown.Except(texts.TakeLast(1)));
        }
        return texts;
    }
}
