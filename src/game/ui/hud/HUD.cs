using core;
using phone;

namespace userInterface;

/// <summary>What she sees while she walks about: where she is, how the day goes, and the way to her phone. While it is shown the village lives; when a panel covers it, all stands still.</summary>
public sealed class HUD : ContentView
{
    private readonly TimeView _status;
    private readonly Sign _place;
    private readonly IconButton _phone;

    public HUD(Kit kit)
    {
        _status = new TimeView(kit) { X = 28, Y = 22 };
        _place = new Sign(kit, GLOBAL.CurrentScene.Name);
        _phone = new IconButton(kit, "phone", "button-round")
        {
            Name = "phone",
            Anchor = Anchor.BottomRight,
            X = -28,
            Y = -174,
            Sound = ButtonSound.Open,
            Type = ButtonType.Push,
            TargetType = typeof(GamePlayMenu),
            Shortcut = Key.Escape,
        };
        TakesFocus = false;
        Children = [_status, _place, _phone, new SoonButton(kit, "map", "button-round") { Anchor = Anchor.BottomRight, X = -28, Y = -18 }];
    }

    public override void Show()
    {
        GLOBAL.App.Resume();
        _place.Text = GLOBAL.CurrentScene.Name;
        _status.Follow();
        base.Show();
    }

    public override void Hide()
    {
        _status.Leave();
        GLOBAL.App.Pause();
        base.Hide();
    }

    protected override void OnUpdate() => _phone.Badge.Count = SystemLocator.UISystem.NotificationState.Count;
}
