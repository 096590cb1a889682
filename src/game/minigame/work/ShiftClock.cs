using userInterface;

namespace minigame;

/// <summary>Shows the current activity, and a clock whose hand turns once in each hour of work.</summary>
internal sealed class ShiftClock : Image
{
    private readonly Label _activityLabel;
    private readonly Prop _hand;

    public ShiftClock(UITheme theme) : base(theme.Picture("chip"))
    {
        _activityLabel = new Label("", theme.Style("answer")) { Anchor = Anchor.Center, X = 34, Y = -4, Wraps = false };
        _hand = CreateClockPart("clock-hand");
        Children = [_activityLabel, CreateClockPart("clock"), _hand];

        Prop CreateClockPart(string name) => new(theme.Stage.Pictures.Get($"minigames/work/{name}"), x: 36, y: 38, scale: 0.82f);
    }

    public string Activity { set => _activityLabel.Text = value; }

    /// <summary>Elapsed fraction of the hour, from 0 to 1.</summary>
    public float HourProgress { set => _hand.Angle = value * 360; }
}
