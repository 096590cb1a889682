using userInterface;

namespace minigame;

/// <summary>Shows the current activity, and a clock whose hand turns once in each hour of work.</summary>
internal sealed class ShiftClock : Image
{
    private readonly Label _state;
    private readonly Prop _hand;

    public ShiftClock(UITheme theme) : base(theme.Picture("chip"))
    {
        _state = new Label("", theme.Text("answer")) { Anchor = Anchor.Middle, X = 34, Y = -4, Wraps = false };
        UIPicture Find(string name) => theme.Stage.Pictures.Get("minigames/work/" + name);
        _hand = new Prop(Find("clock-hand"), 36, 38, 0.82f);
        Children = [_state, new Prop(Find("clock"), 36, 38, 0.82f), _hand];
    }

    public string State { set => _state.Text = value; }

    /// <summary>Elapsed fraction of the hour, from 0 to 1.</summary>
    public float Hour { set => _hand.Angle = value * 360; }
}
