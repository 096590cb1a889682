using System.Numerics;
using core;
using engine.tests;
using flows;
using gameEvent;
using phone;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class WidgetTests : IDisposable
{
    private readonly QuietStage _quiet = new();
    private readonly Hand _hand;
    private readonly UITheme _theme;
    private readonly Canvas _screen;

    public WidgetTests()
    {
        _hand = new Hand(_quiet);
        _theme = new UITheme(_quiet.Stage);
        _screen = _quiet.Add("screen").Add(new Canvas());
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Buttons_open_and_close_panels()
    {
        EVENT.Create();
        RoutineRunner.Run(SystemRegistry.Initialize([ViewTemplates.CreateSystem()]), "start");
        var open = new TextButton(_theme, "") { Type = ButtonType.Push, TargetType = typeof(SettingsMenu) };
        var back = new TextButton(_theme, "") { Type = ButtonType.PopPass, TargetType = typeof(SettingsMenu) };
        var close = new TextButton(_theme, "") { Type = ButtonType.Pop };
        var log = new TextButton(_theme, "") { Clicked = new OpenPanelInvoker(typeof(ConsolePanel)).Invoke };
        _screen.Children = [open, back, close, log];

        open.Click();
        back.Click();
        Assert.Equal(typeof(SettingsMenu), UISystem.Panels.TopType);
        log.Click();
        Assert.Equal(typeof(ConsolePanel), UISystem.Panels.TopType);
        close.Click();
        close.Click();
        Assert.Null(UISystem.Panels.TopType);
    }

    [Fact]
    public void Held_button_repeats_faster_and_faster()
    {
        var times = new List<double>();
        var more = new HoldingButton(_theme, "check");
        more.OnHolding += () => times.Add(_quiet.Stage.Now);
        _screen.Children = [more];
        _quiet.Step();

        _hand.PointAt(more).Press();
        _quiet.Play(seconds: 4);
        _hand.Release();
        Assert.Equal(0.24, times[1] - times[0], tolerance: 0.02);
        Assert.Equal(0.05, times[^1] - times[^2], tolerance: 0.02);

        times.Clear();
        _quiet.Play(seconds: 1);
        Assert.Empty(times);
        _hand.Tap(more).Strike(Key.Tab, Key.Enter);
        Assert.Equal(2, times.Count);
    }

    [Fact]
    public void Drop_area_reports_the_dropped_element()
    {
        var dropped = new List<ITouchable>();
        var bread = new ItemSlot(_theme);
        var counter = new DropArea { X = 600, Width = 200, Height = 200 };
        bread.Show(_theme.Icon("gift"));
        counter.OnDropped += dropped.Add;
        _screen.Children = [bread, counter];
        _quiet.Step();

        _hand.Tap(counter).PointAt(bread).DragTo(counter);

        Assert.Equal([bread], dropped);
    }

    [Fact]
    public void Task_line_shows_whether_it_is_complete()
    {
        var line = new PointText(_theme) { IsVisible = false };
        string Look() => !line.IsVisible ? "" : string.Join(' ', line.Children.Where(static part => part.IsVisible)
            .Select(static part => part is Label words ? words.Text : ((Image)part).Source!.Picture.Name));

        line.Set("Menyapu", _theme.Icon("gift"), complete: false);
        Assert.Equal("icons/open icons/gift Menyapu", Look());
        Color color = ((Label)line.Children[^1]).Style.Color;
        line.SetComplete();
        Assert.Equal("icons/check icons/gift Menyapu", Look());
        Assert.NotEqual(color, ((Label)line.Children[^1]).Style.Color);
        line.SetUnComplete();
        line.Set("Menyiram", null, complete: false);
        Assert.Equal("icons/open Menyiram", Look());
        line.Unset();
        Assert.Equal("", Look());
    }

    [Fact]
    public void Title_and_value_can_be_changed_separately()
    {
        var hens = new TextValue(_theme);
        string Read() => string.Join(' ', hens.Children.Cast<Label>().Select(static words => words.Text));

        hens.Set("Ayam", "3");
        Assert.Equal("Ayam 3", Read());
        hens.SetValueText("4");
        hens.SetText("Bebek");
        Assert.Equal("Bebek 4", Read());
    }

    [Fact]
    public void Item_view_shows_its_value_and_reports_taps_and_hides_without_one()
    {
        var tapped = new List<string?>();
        var view = new SignView(_theme);
        view.OnClick += one => tapped.Add(one.Current);
        _screen.Children = [view];
        foreach (string icon in (string[])["gift", "check"])
        {
            view.Set(icon);
            _quiet.Step();
            _hand.Tap(view.Children[0]);
        }
        Assert.Equal(["gift", "check"], tapped);

        view.Set(null);
        Assert.Equal((false, null), (view.IsVisible, view.Current));
    }

    [Fact]
    public void World_pointer_is_drawn_over_its_point_in_the_world()
    {
        var pointer = new Pointer();
        _screen.Children = [pointer];
        pointer.SetImage(_theme.Icon("gift"));
        for (int x = 0; x < 2; x++) // also after a change
        {
            pointer.SetWorldPosition(new Vector2(x, 2));
            _quiet.Step();
            Element picture = pointer.Children[0];
            Vector2 middle = Vector2.Transform(picture.Size / 2, picture.ToWindow);
            Assert.Equal(0, Vector2.Distance(_quiet.Stage.World.View.ToPixels(new Vector2(x, 2)), middle), tolerance: 1);
        }
        pointer.SetImage(null);
        Assert.Equal((true, false), (pointer.IsVisible, pointer.Children[0].IsVisible));
    }

    [Fact]
    public void Delayed_object_becomes_active_after_its_time()
    {
        SceneObject moon = _quiet.Add("moon"), night = _quiet.Add("night");
        moon.IsActive = false;
        night.Add(new DelayActive(moon));

        _quiet.Play(seconds: 0.9f);
        Assert.False(moon.IsActive);
        _quiet.Play(seconds: 0.2f);
        Assert.True(moon.IsActive);
    }

    [Fact]
    public void Badge_state_reports_each_change_of_its_counts()
    {
        var counts = new List<int>();
        var state = new MenuNotificationState();
        var chats = new NotificationSet<string>(state, unique: true);
        var quests = new NotificationSet<string>(state, unique: false);
        state.Changed += () => counts.Add(chats.Count + quests.Count);

        chats.Add("Sari");
        chats.Add("Sari");
        quests.Add("ikan");
        quests.Add("ikan");
        quests.Remove("ikan");
        quests.Remove("kue");
        Assert.Equal(("Sari", 1, 1), (chats.Contains("Sari") ? "Sari" : "", chats.Count, quests.Count));

        quests.Clear();
        Assert.Equal([0, 1, 2, 3, 2, 1], counts); // raised before a change, after a Clear
    }

    private sealed class SignView(UITheme theme) : ItemView<string>
    {
        public override void Set(string? value)
        {
            base.Set(value);
            Icon.Source = value is null ? null : theme.Icon(value);
        }
    }
}
