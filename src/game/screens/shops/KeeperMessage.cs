using actor;
using userInterface;

namespace screens;

/// <summary>What the shopkeeper says in a clothes shop. The text replaces the description of the garment for a few seconds.</summary>
internal sealed class KeeperMessage : Row
{
    private const double ReadSeconds = 4;
    private const float MaxTextWidth = 408;

    private readonly Image _head = new() { Width = 96, Height = 96 };
    private readonly Label _text;
    private readonly Element _description;
    private double _hideTime;

    public KeeperMessage(UITheme theme, Element description)
    {
        _description = description;
        _text = new Label("", theme.Style("small") with { Size = 28, LineHeight = 34 }) { Name = "keeperSays", MaxWidth = MaxTextWidth };
        IsTouchable = IsVisible = false;
        Spacing = 16;
        Align = Anchor.Left;
        Children = [_head, _text];
    }

    public void Say(ActorData keeper, string line)
    {
        _head.Source = keeper.RenderData.icon;
        _text.Text = line;
        IsVisible = true;
        _description.IsVisible = false;
        this.PopUp();
        _hideTime = Canvas!.Stage.Now + ReadSeconds;
    }

    /// <summary>Shows the description again when the time is over. Call every frame.</summary>
    public void HideWhenRead()
    {
        if (!IsVisible || Canvas!.Stage.Now <= _hideTime) return;

        IsVisible = false;
        _description.IsVisible = true;
    }
}
