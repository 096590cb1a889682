using System.Numerics;
using actor;
using engine.tests;

namespace userInterface.tests;

public sealed class NotificationTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly UITheme _theme;

    public NotificationTests() => _theme = new UITheme(_quiet.Stage);

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Notifications_appear_one_after_the_other()
    {
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_theme));
        _quiet.Step();

        messages.OnNotification("Anggi: Jadi pinjam kursi?", _theme.Icon("chat").Picture);
        messages.OnNotification("Lunas!", icon: null);
        Assert.Equal(1920, Assert.Single(messages.Children).SeenFrom(messages.Root).X);
        _quiet.Play(seconds: 1);
        Assert.Equal(("Anggi: Jadi pinjam kursi?", 1), Shown());
        Assert.Equal(1920 - 28, messages.Children[0].SeenFrom(messages.Root).Right);

        _quiet.Play(seconds: 2.4f);
        Assert.Equal(("Lunas!", 0), Shown());
        _quiet.Play(seconds: 2.4f);
        Assert.Empty(messages.Children);

        (string Text, int Icons) Shown()
        {
            IReadOnlyList<Element> parts = Assert.Single(messages.Children).Children;
            return (parts.OfType<Label>().Single().Text, parts.OfType<Image>().Count());
        }
    }

    [Fact]
    public void Notification_stays_longer_if_no_other_is_waiting()
    {
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_theme));
        _quiet.Step();
        string long1 = $"Satu {new string('.', 75)}", long2 = $"Dua {new string('.', 76)}";

        messages.OnNotification(long1, icon: null);
        Assert.Equal(long1, SeenAfter(seconds: 7));
        messages.OnNotification(long2, icon: null);
        Assert.Equal(long2, SeenAfter(seconds: 0.5f));
        messages.OnNotification("Lunas!", icon: null);
        Assert.Equal(long2, SeenAfter(seconds: 3.8f));
        Assert.Equal("Lunas!", SeenAfter(seconds: 0.7f));

        string SeenAfter(float seconds)
        {
            _quiet.Play(seconds);
            return messages.Children[0].Children.OfType<Label>().Single().Text;
        }
    }

    [Fact]
    public void Pop_ups_open_one_by_one_and_notifications_wait_for_them()
    {
        bool isCovered = false;
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_theme) { IsCovered = () => isCovered });
        _quiet.Step();
        messages.OnNotification("Eh!", icon: null);
        messages.OnNotification("Jadi pinjam?", icon: null);
        int opened = 0;
        for (int popUps = 0; popUps < 3; popUps++) messages.WhenFree(Open);
        _quiet.Play(seconds: 10);
        Assert.Equal(1, opened);

        isCovered = false;
        _quiet.Step();
        Assert.Equal(2, opened);
        Assert.Equal("Eh!", Assert.Single(messages.Children).Children.OfType<Label>().Single().Text);

        void Open() => (opened, isCovered) = (opened + 1, true);
    }

    [Fact]
    public void Notifications_wait_for_the_end_of_a_cutscene_and_are_cleared_for_a_new_game()
    {
        bool isAbsorbed = true;
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_theme) { ShouldDefer = () => isAbsorbed });
        int rung = 0;
        Tell();
        _quiet.Play(seconds: 1);
        Assert.Equal((0, 0), (messages.Children.Count, rung));

        isAbsorbed = false;
        _quiet.Play(seconds: 1);
        Assert.Equal((1, 1), (messages.Children.Count, rung));

        isAbsorbed = true;
        _quiet.Step();
        Assert.Empty(messages.Children); // the notification will be shown again
        messages.Answer("Penuh!", icon: null); // replies are shown in tutorials, too
        _quiet.Play(seconds: 1);
        Assert.Single(messages.Children);
        Tell();
        messages.Clear();
        isAbsorbed = false;
        _quiet.Play(seconds: 4);
        Assert.Equal((0, 1), (messages.Children.Count, rung));

        void Tell()
        {
            messages.OnNotification("Lunas!", icon: null);
            messages.WhenFree(() => rung++);
        }
    }

    [Fact]
    public void Notification_interrupted_by_dialogue_is_shown_again_first()
    {
        bool isAbsorbed = false;
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_theme) { ShouldDefer = () => isAbsorbed });
        _quiet.Step();
        foreach (string line in (string[])["Eh!", "Jadi pinjam?", "Kursinya."]) messages.OnNotification(line, icon: null);
        _quiet.Play(seconds: 0.5f);
        isAbsorbed = true;
        _quiet.Play(seconds: 0.5f);
        isAbsorbed = false;

        Assert.Equal(["Eh!", "Jadi pinjam?", "Kursinya."], Read(messages));
    }

    [Fact]
    public void Floating_texts_appear_one_after_the_other()
    {
        FloatingSpawner news = _quiet.Add("head").Add(new FloatingSpawner(_theme));
        var words = (Label)news.Children[0];

        news.Emit("", null);
        news.Emit("Kebugaran +2", null);
        news.Emit("Stamina +15", null);
        _quiet.Play(seconds: 1);
        Assert.Equal(("Kebugaran +2", 1, Vector2.Zero), (words.Text, words.Opacity, words.Shift));
        _quiet.Play(seconds: 0.3f);
        Assert.Equal(("Stamina +15", 1), (words.Text, words.Opacity)); // no fade between two texts

        _quiet.Play(seconds: 1.2f);
        Assert.InRange(words.Opacity, 0.01f, 0.99f);
        news.Emit("Naik level!", null); // replaces a fading text at once
        Assert.Equal("Naik level!", words.Text);

        news.Emit("Jorannya kutinggal di peti Ibu, dan ikannya sudah siap.", null);
        _quiet.Play(seconds: 6);
        Assert.Equal(1, words.Opacity); // long texts stay longer
        news.IsWelcome = false; // as in a cutscene
        _quiet.Play(seconds: 0.1f);
        Assert.InRange(words.Opacity, 0.01f, 0.99f);
        news.Emit("Kenyang!", null);
        Assert.Equal("Kenyang!", words.Text);
    }

    [Fact]
    public void Prompt_replaces_current_floating_text_until_its_condition_ends_and_others_wait()
    {
        FloatingSpawner news = _quiet.Add("head").Add(new FloatingSpawner(_theme));
        var words = (Label)news.Children[0];
        bool isValid = true;
        news.Emit("Kebugaran +2", null);
        _quiet.Play(seconds: 0.5f);

        news.Prompt("Apel: ke mana?", () => isValid);
        news.Emit("Stamina +15", null);
        Assert.Equal("Apel: ke mana?", words.Text);
        _quiet.Play(seconds: 9);
        Assert.Equal(("Apel: ke mana?", 1), (words.Text, words.Opacity));

        isValid = false;
        _quiet.Step();
        Assert.Equal("Stamina +15", words.Text);
        _quiet.Play(seconds: 3);
        Assert.Equal(0, words.Opacity);
    }

    [Fact]
    public void Interrupted_floating_texts_continue_with_the_next_one()
    {
        FloatingSpawner news = _quiet.Add("head").Add(new FloatingSpawner(_theme));
        var words = (Label)news.Children[0];
        news.Emit("Kebugaran +2", null);
        news.Emit("Stamina +15", null);
        _quiet.Play(seconds: 0.5f);

        news.Object.IsActive = false;
        news.Object.IsActive = true;
        _quiet.Play(seconds: 2);
        Assert.Equal(("Kebugaran +2", 0), (words.Text, words.Opacity));

        news.Emit("Naik level!", null);
        Assert.Equal("Stamina +15", words.Text);

        news.Object.IsActive = false;
        news.Clear();
        news.Object.IsActive = true;
        news.Emit("Kenyang!", null);
        Assert.Equal("Kenyang!", words.Text);
    }

    /// <summary>All notifications of the next 12 seconds.</summary>
    private List<string> Read(GameNotification messages)
    {
        List<string> read = [];
        for (int seconds = 0; seconds < 12; seconds++)
        {
            _quiet.Play(seconds: 1);
            IEnumerable<string> seen = messages.Children.Select(static banner => banner.Children.OfType<Label>().Single().Text);
            read.AddRange(seen.Except(read.TakeLast(1)));
        }
        return read;
    }
}
