using userInterface;

namespace screens;

/// <summary>Names the current activity on the black screen while hours pass.</summary>
public sealed class ActivityOverlay : Canvas
{
    private readonly Label _activity;

    public ActivityOverlay(UITheme theme)
    {
        _activity = new Label("", theme.Style("greeting")) { Anchor = Anchor.Center, TextAlign = TextAlign.Center };
        Order = CanvasOrders.Loading;
        TakesFocus = false;
        Children = [_activity];
    }

    public string Text { get => _activity.Text; set => _activity.Text = value; }
}
