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
    private readonly Kit _kit;
    private readonly Canvas _screen;

    public WidgetTests()
    {
        _hand = new Hand(_quiet);
        _kit = new Kit(_quiet.Stage);
        _screen = _quiet.Add("screen").Add(new Canvas());
    }

    public void Dispose() => _quiet.EndWell();

    [Fact]
    public void Buttons_open_and_close_panels()
    {
        EVENT.Create();
        RoutineRunner.Run(SystemRegistry.Initialize([ViewTemplates.CreateSystem()]), "start");
        var open = new TextButton(_kit, "") { Type = ButtonType.Push, TargetType = typeof(SettingsMenu) };
        var back = new TextButton(_kit, "") { Type = ButtonType.PopPass, TargetType = typeof(SettingsMenu) };
        var close = new TextButton(_kit, "") { Type = ButtonType.Pop };
        _screen.Children = [open, back, close];

        open.Click();
        back.Click();
        Assert.Equal(typeof(SettingsMenu), UISystem.Panels.TopType);
        close.Click();
        Assert.Null(UISystem.Panels.TopType);
    }

    [Fact]
    public void A_button_that_is_held_counts_faster_and_faster()
    {
        var times = new List<double>();
        var more = new HoldingButton(_kit, "check");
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
    public void A_drop_area_tells_what_was_let_go_on_it()
    {
        var dropped = new List<ITouchable>();
        var bread = new ItemSlot(_kit);
        var counter = new DropArea { X = 600, Width = 200, Height = 200 };
        bread.Show(_kit.Icon("gift"));
        counter.OnDropped += dropped.Add;
        _screen.Children = [bread, counter];
        _quiet.Step();

        _hand.Tap(counter).PointAt(bread).DragTo(counter);

        Assert.Equal([bread], dropped);
    }

    [Fact]
    public void A_badge_hears_of_each_change_of_what_is_new()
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
        Assert.Equal([0, 1, 2, 3, 2, 1], counts); // before each change, but after all was cleared
    }
}
