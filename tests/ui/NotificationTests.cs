using System.Numerics;
using actor;
using engine.tests;

namespace userInterface.tests;

public sealed class NotificationTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Kit _kit;

    public NotificationTests() => _kit = new Kit(_quiet.Stage);

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Messages_come_stay_and_leave_one_after_the_other()
    {
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_kit));
        _quiet.Step();

        messages.OnNotification("Anggi: Jadi pinjam kursi?", _kit.Icon("chat").Picture);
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
    public void A_slow_reader_has_more_time_until_something_else_comes_and_a_usual_one_always_enough()
    {
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_kit));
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
    public void Nothing_passes_by_under_a_pop_up_and_no_other_one_comes_over_it()
    {
        bool isCovered = false;
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_kit) { IsCovered = () => isCovered });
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
    public void Nothing_breaks_in_on_a_scene_and_what_she_has_not_heard_is_not_for_her_next_life()
    {
        bool isAbsorbed = true;
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_kit) { IsAbsorbed = () => isAbsorbed });
        int rung = 0;
        Tell();
        _quiet.Play(seconds: 1);
        Assert.Equal((0, 0), (messages.Children.Count, rung));

        isAbsorbed = false;
        _quiet.Play(seconds: 1);
        Assert.Equal((1, 1), (messages.Children.Count, rung));

        isAbsorbed = true;
        _quiet.Step();
        Assert.Empty(messages.Children); // it comes again as a whole
        messages.Answer("Penuh!", icon: null); // in a lesson, too, her hands may be busy
        _quiet.Play(seconds: 1);
        Assert.Single(messages.Children);
        Tell();
        messages.Forget();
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
    public void What_a_talk_has_cut_short_comes_again_before_the_rest()
    {
        bool isAbsorbed = false;
        GameNotification messages = _quiet.Add("messages").Add(new GameNotification(_kit) { IsAbsorbed = () => isAbsorbed });
        _quiet.Step();
        foreach (string line in (string[])["Eh!", "Jadi pinjam?", "Kursinya."]) messages.OnNotification(line, icon: null);
        _quiet.Play(seconds: 0.5f);
        isAbsorbed = true;
        _quiet.Play(seconds: 0.5f);
        isAbsorbed = false;

        Assert.Equal(["Eh!", "Jadi pinjam?", "Kursinya."], Read(messages));
    }

    [Fact]
    public void News_rise_over_her_head_one_after_the_other()
    {
        FloatingSpawner news = _quiet.Add("head").Add(new FloatingSpawner(_kit));
        var words = (Label)news.Children[0];

        news.Emit("", null);
        news.Emit("Kebugaran +2", null);
        news.Emit("Stamina +15", null);
        _quiet.Play(seconds: 1);
        Assert.Equal(("Kebugaran +2", 1, Vector2.Zero), (words.Text, words.Opacity, words.Shift));
        _quiet.Play(seconds: 0.3f);
        Assert.Equal(("Stamina +15", 1), (words.Text, words.Opacity)); // no fading between two

        _quiet.Play(seconds: 1.2f);
        Assert.InRange(words.Opacity, 0.01f, 0.99f);
        news.Emit("Naik level!", null); // while the last one fades, there is room for another
        Assert.Equal("Naik level!", words.Text);

        news.Emit("Jorannya kutinggal di peti Ibu, dan ikannya sudah siap.", null);
        _quiet.Play(seconds: 6);
        Assert.Equal(1, words.Opacity); // for a slow reader
        news.IsWelcome = false; // a scene begins
        _quiet.Play(seconds: 0.1f);
        Assert.InRange(words.Opacity, 0.01f, 0.99f);
        news.Emit("Kenyang!", null);
        Assert.Equal("Kenyang!", words.Text);
    }

    [Fact]
    public void When_she_leaves_the_rest_of_the_news_waits_for_the_next()
    {
        FloatingSpawner news = _quiet.Add("head").Add(new FloatingSpawner(_kit));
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
        news.Forget();
        news.Object.IsActive = true;
        news.Emit("Kenyang!", null);
        Assert.Equal("Kenyang!", words.Text);
    }

    /// <summary>All that passes by from now on.</summary>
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
