using userInterface;

namespace minigame;

/// <summary>Shows the current activity, and a clock whose hand turns once in each hour of work.</summary>
internal sealed class ShiftClock : Image
{
    private readonly Label _activityLabel;
    private readonly Prop _hand;

    public ShiftClock(UITheme theme) : base(theme.Picture("chip"))
    {
        _activityLabel = new Label("", theme.Text("answer")) { Anchor = Anchor.Center, X = 34, Y = -4, Wraps = false };
        UIPicture GetPicture(string name) => theme.Stage.Pictures.Get("minigames/work/" + name);
        _hand = new Prop(GetPicture("clock-hand"), 36, 38, 0.82f);
        Children = [_activityLabel, new Prop(GetPicture("clock"), 36, 38, 0.82f), _hand];
    }

    public string Activity { set => _activityLabel.Text = value; }

    /// <summary>Elapsed fraction of the hour, from 0 to 1.</summary>
    public float HourProgress { set => _hand.Angle = value * 360; }
}
