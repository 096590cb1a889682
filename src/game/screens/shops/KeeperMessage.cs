using actor;
using userInterface;

namespace screens;

/// <summary>What the shopkeeper says in a clothes shop. It replaces the description of the garment for a few seconds.</summary>
internal sealed class KeeperMessage : Row
{
    private const double ReadSeconds = 4;
    private const float MaxTextWidth = 408;

    private readonly Image _head = new() { Width = 96, Height = 96 };
    private readonly Label _text;
    private readonly Element _description;
    private double _hideTime;

    /// <param name="theme">The UI theme.</param>
    /// <param name="description">The description, hidden while the shopkeeper speaks.</param>
    public KeeperMessage(UITheme theme, Element description)
    {
        _description = description;
        _text = new Label("", theme.Text("small") with { Size = 28, LineHeight = 34 }) { Name = "keeperSays", MaxWidth = MaxTextWidth };
        IsTouchable = IsVisible = false;
        Spacing = 16;
        Align = Anchor.Left;
        Children = [_head, _text];
    }

    public void Say(ActorData keeper, string line)
    {
        (_head.Source, _text.Text) = (keeper.RenderData.icon, line);
        (IsVisible, _description.IsVisible) = (true, false);
        this.PopUp();
        _hideTime = Canvas!.Stage.Now + ReadSeconds;
    }

    /// <summary>Shows the description again when the time is over. Call every frame.</summary>
    public void HideWhenRead()
    {
        if (IsVisible && Canvas!.Stage.Now > _hideTime) (IsVisible, _description.IsVisible) = (false, true);
    }
}
