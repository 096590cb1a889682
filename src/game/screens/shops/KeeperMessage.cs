using actor;
using userInterface;

namespace screens;

/// <summary>What the shopkeeper says in a clothes shop. It replaces the description of the garment for a few seconds.</summary>
internal sealed class KeeperWords : Row
{
    private const double ReadSeconds = 4;
    private const float WidestLine = 408;

    private readonly Image _head = new() { Width = 96, Height = 96 };
    private readonly Label _words;
    private readonly Element _written;
    private double _readUntil;

    /// <param name="theme">The UI theme.</param>
    /// <param name="written">The description, hidden while the shopkeeper speaks.</param>
    public KeeperWords(UITheme theme, Element written)
    {
        _written = written;
        _words = new Label("", theme.Text("small") with { Size = 28, LineHeight = 34 }) { Name = "keeperSays", MaxWidth = WidestLine };
        IsTouchable = IsVisible = false;
        Spacing = 16;
        Align = Anchor.Left;
        Children = [_head, _words];
    }

    public void Say(ActorData keeper, string line)
    {
        (_head.Source, _words.Text) = (keeper.RenderData.icon, line);
        (IsVisible, _written.IsVisible) = (true, false);
        this.PopUp();
        _readUntil = Canvas!.Stage.Now + ReadSeconds;
    }

    /// <summary>Shows the description again when the time is over. Call every frame.</summary>
    public void Continue()
    {
        if (IsVisible && Canvas!.Stage.Now > _readUntil) (IsVisible, _written.IsVisible) = (false, true);
    }
}
