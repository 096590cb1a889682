using core;

namespace userInterface;

/// <summary>What she sees while she walks about: where she is and what time it is. While it is shown the village lives; when a panel covers it, all stands still.</summary>
public sealed class HUD : ContentView
{
    private readonly TimeView _time;
    private readonly Sign _place;

    public HUD(Kit kit)
    {
        _time = new TimeView(kit) { X = 28, Y = 22 };
        _place = new Sign(kit, GLOBAL.CurrentScene.Name);
        TakesFocus = false;
        Children =
        [
            _time,
            _place,
            new IconButton(kit, "settings", "button-round")
            {
                Name = "settings",
                Anchor = Anchor.BottomRight,
                X = -28,
                Y = -18,
                Sound = ButtonSound.Open,
                Type = ButtonType.Push,
                TargetType = typeof(SettingsMenu),
                Shortcut = Key.Escape,
            },
        ];
    }

    public override void Show()
    {
        GLOBAL.App.Resume();
        _place.Text = GLOBAL.CurrentScene.Name;
        _time.Follow();
        base.Show();
    }

    public override void Hide()
    {
        _time.Leave();
        GLOBAL.App.Pause();
        base.Hide();
    }
}
