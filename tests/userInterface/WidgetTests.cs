/*
 * Drives single widgets the way a player does, through taps, holds, drags and keys, and checks
 * what they report or show. The constructor puts an input simulator, a theme and an empty canvas
 * on a fresh stage. A test that needs touch input puts its widget into the canvas and steps the
 * stage first, so that the widget has a place to be hit. Other tests call the widget directly and
 * read its children.
 */
using System.Numerics;
using core;
using flows;
using gameEvent;
using screens;
using tovarine.util;

namespace userInterface.tests;

public sealed class WidgetTests : IDisposable
{
    private readonly TestStage _testStage = new();
    private readonly InputSimulator _input;
    private readonly UITheme _theme;
    private readonly Canvas _screen;

    public WidgetTests()
    {
        _input = new InputSimulator(_testStage);
        _theme = new UITheme(_testStage.Stage);
        _screen = _testStage.Add("screen").Add(new Canvas());
    }

    public void Dispose() => _testStage.DisposeAndCheckErrors();

    [Fact]
    public void Buttons_open_and_close_panels()
    {
        // Opening panels goes through UISystem, so the event hub and the view system must be
        // running before the first click.
        EVENT.Create();
        RoutineRunner.Run(SystemRegistry.Initialize([ViewFactories.CreateSystem()]), "start");
        var open = new TextButton(_theme, "") { Type = ButtonType.Push, TargetType = typeof(SettingsMenu) };
        var back = new TextButton(_theme, "") { Type = ButtonType.PopPass, TargetType = typeof(SettingsMenu) };
        var close = new TextButton(_theme, "") { Type = ButtonType.Pop };
        var log = new TextButton(_theme, "") { Clicked = new OpenPanelInvoker(typeof(ConsolePanel)).Invoke };
        _screen.Children = [open, back, close, log];

        open.Click();
        // PopPass stops at its target: the settings menu is already on top, so it must stay there.
        back.Click();
        Assert.Equal(typeof(SettingsMenu), UISystem.Panels.TopType);
        log.Click();
        Assert.Equal(typeof(ConsolePanel), UISystem.Panels.TopType);
        // Two panels are open by now, the console above the settings, so it takes two pops to
        // empty the stack.
        close.Click();
        close.Click();
        Assert.Null(UISystem.Panels.TopType);
    }

    [Fact]
    public void Held_button_repeats_faster_and_faster_until_released()
    {
        const double firstPause = 0.25, shortestPause = 0.05;
        var times = new List<double>();
        var holdingButton = new HoldingButton(_theme, "check");
        // Stores the stage time of each repeat, so that the pauses can be measured as differences
        // between neighbors.
        holdingButton.OnHolding += () => times.Add(_testStage.Stage.Now);
        _screen.Children = [holdingButton];
        _testStage.Step();

        _input.PointAt(holdingButton).Press();
        _testStage.Play(seconds: 4);
        _input.Release();
        // The first two entries give the longest pause and the last two the shortest. Repeats can
        // only fall on frames, hence the tolerance.
        Assert.Equal(firstPause, times[1] - times[0], tolerance: 0.02);
        Assert.Equal(shortestPause, times[^1] - times[^2], tolerance: 0.02);

        // Forgets the repeats made while holding; any entry after this would mean that the release
        // did not stop them.
        times.Clear();
        _testStage.Play(seconds: 1);
        Assert.Empty(times);
    }

    [Fact]
    public void Each_of_several_quick_taps_on_a_holding_button_counts()
    {
        int count = 0;
        var holdingButton = new HoldingButton(_theme, "check");
        holdingButton.OnHolding += () => count++;
        _screen.Children = [holdingButton];
        _testStage.Step();

        for (int tap = 1; tap <= 5; tap++)
        {
            _input.Tap(holdingButton);
            // The gap of 0.1 seconds is shorter than the first repeat pause of 0.25, so a tap must
            // count by itself and not wait for a repeat.
            _testStage.Play(seconds: 0.1f);
            Assert.Equal(tap, count);
        }
    }

    [Fact]
    public void Tap_and_key_press_on_a_holding_button_count_once_each()
    {
        int count = 0;
        var holdingButton = new HoldingButton(_theme, "check");
        holdingButton.OnHolding += () => count++;
        _screen.Children = [holdingButton];
        _testStage.Step();
        _input.Tap(holdingButton);
        // A tap is both a press and a release, yet it may raise the event only once.
        Assert.Equal(1, count);
        _input.PressKeys(Key.Tab, Key.Enter); // Tab moves the focus to the button
        Assert.Equal(2, count);
    }

    [Fact]
    public void Drop_area_reports_the_dropped_element()
    {
        var dropped = new List<ITouchable>();
        var slot = new ItemSlot(_theme);
        var dropArea = new DropArea { X = 600, Width = 200, Height = 200 };
        slot.Show(_theme.Icon("gift"));
        dropArea.OnDropped += dropped.Add;
        _screen.Children = [slot, dropArea];
        _testStage.Step();

        // The tap on the area comes first to show that a touch without a dragged element is not
        // reported; only the slot may end up in the list.
        _input.Tap(dropArea).PointAt(slot).DragTo(dropArea);

        Assert.Equal([slot], dropped);
    }

    [Fact]
    public void Task_line_shows_whether_it_is_complete()
    {
        var line = new PointText(_theme);
        Label text = line.Children.OfType<Label>().Single();
        // Lists the children in order, labels by their text and images by their picture name. It
        // expects each image to have a source, so it suits only lines that were set with an icon.
        string Describe() =>
            string.Join(' ', line.Children.Select(static part => part is Label label ? label.Text : ((Image)part).Source!.Picture.Name));

        line.Set("Menyapu", _theme.Icon("gift"), complete: false);
        Assert.Equal("icons/open icons/gift Menyapu", Describe());
        // Remembered so that the last check can prove that undoing the completion brings back the
        // same color.
        Color openColor = text.Style.Color;
        line.SetComplete();
        Assert.Equal("icons/check icons/gift Menyapu", Describe());
        Assert.NotEqual(openColor, text.Style.Color);
        line.SetUnComplete();
        Assert.Equal("icons/open icons/gift Menyapu", Describe());
        Assert.Equal(openColor, text.Style.Color);
    }

    [Fact]
    public void Task_line_is_visible_while_it_has_a_text_and_needs_no_icon()
    {
        var line = new PointText(_theme) { IsVisible = false };
        line.Set("Menyiram", icon: null, complete: false);
        Assert.True(line.IsVisible);
        // Single with a condition fails if a second image is visible, so this also proves that the
        // unused icon is hidden.
        Assert.Equal("icons/open", Assert.Single(line.Children.OfType<Image>(), static image => image.IsVisible).Source!.Picture.Name);

        line.Unset();
        Assert.False(line.IsVisible);
    }

    [Fact]
    public void Title_and_value_can_be_changed_separately()
    {
        var textValue = new TextValue(_theme);
        string Read() => string.Join(' ', textValue.Children.Cast<Label>().Select(static label => label.Text));

        textValue.Set("Ayam", "3");
        Assert.Equal("Ayam 3", Read());
        // Each setter must leave the other label alone: the value changes while the title is still
        // Ayam, then the title changes while the value stays 4.
        textValue.SetValueText("4");
        textValue.SetText("Bebek");
        Assert.Equal("Bebek 4", Read());
    }

    [Fact]
    public void Item_view_reports_taps_and_hides_without_a_value()
    {
        var tapped = new List<string?>();
        var view = new IconView(_theme);
        // Reads the value from the sender at the time of the tap, so the list shows that the view
        // reports its latest value and not its first.
        view.OnClick += sender => tapped.Add(sender.Current);
        _screen.Children = [view];
        foreach (string icon in (string[])["gift", "check"])
        {
            view.Set(icon);
            _testStage.Step();
            _input.Tap(view.Children.Single());
        }
        Assert.Equal(["gift", "check"], tapped);

        view.Set(null);
        Assert.False(view.IsVisible);
        Assert.Null(view.Current);
    }

    [Fact]
    public void World_pointer_is_drawn_over_its_point_in_the_world()
    {
        var pointer = new Pointer();
        Element picture = pointer.Children.Single();
        _screen.Children = [pointer];
        pointer.SetImage(_theme.Icon("gift"));
        // Two points are tried, so a pointer that was placed once and never moved again would
        // fail.
        foreach (Vector2 position in (Vector2[])[new(0, 2), new(1, 2)])
        {
            pointer.SetWorldPosition(position);
            _testStage.Step();
            // Takes the middle of the picture in its own coordinates to window pixels, the same
            // space that ToPixels returns. The tolerance of one pixel leaves room for rounding.
            Vector2 center = Vector2.Transform(picture.Size / 2, picture.ToWindow);
            Assert.Equal(0, Vector2.Distance(_testStage.Stage.World.View.ToPixels(position), center), tolerance: 1);
        }
        pointer.SetImage(null);
        // Only the picture inside is hidden; the pointer element itself stays visible.
        Assert.True(pointer.IsVisible);
        Assert.False(picture.IsVisible);
    }

    [Fact]
    public void Delayed_object_becomes_active_after_its_time()
    {
        SceneObject moon = _testStage.Add("moon"), night = _testStage.Add("night");
        moon.IsActive = false;
        // The delay sits on a second object that is active, while its target starts inactive.
        night.Add(new DelayActive(moon));

        _testStage.Play(seconds: 0.9f);
        Assert.False(moon.IsActive);
        // 0.9 + 0.2 = 1.1 seconds, so the two checks enclose a delay of one second.
        _testStage.Play(seconds: 0.2f);
        Assert.True(moon.IsActive);
    }

    /// <summary>
    /// Smallest view that can be tapped: the base class keeps the value and the visibility, and
    /// this class only adds the picture. Null clears the picture, since there is no icon to look
    /// up.
    /// </summary>
    private sealed class IconView(UITheme theme) : ItemView<string>
    {
        public override void Set(string? value)
        {
            base.Set(value);
            Icon.Source = value is null ? null : theme.Icon(value);
        }
    }
}
