/*
 * Shows a keeper's head and words from a call of Say until its reading time has passed, which only
 * GoOn checks, so without that call the bubble stays.
 */
using actor;
using userInterface;

namespace screens;

/// <summary>What a keeper says from behind his curtain, long enough to be read.</summary>
internal sealed class KeeperBubble : Row
{
    private const double ReadSeconds = 4;

    private readonly Image _head = new() { Width = 96, Height = 96 };
    private readonly Label _words;
    private double _readUntil;

    public KeeperBubble(Kit kit)
    {
        TextStyle small = kit.Text("small") with { Size = 28, LineHeight = 36 };
        _words = new Label("", small) { Name = "keeperSays", MaxWidth = 430 };
        IsTouchable = IsVisible = false;
        Align = Anchor.TopLeft;
        Children = [_head, new Image(kit.Piece("bubble")) { Padding = kit.Inside("bubble"), Children = [_words] }];
    }

    public void Say(ActorData keeper, string line)
    {
        (_head.Piece, _words.Text) = (keeper.RenderData.icon, line);
        IsVisible = true;
        this.PopUp();
        // Each new line restarts the time: after lines at 10 and 12, the bubble hides once the
        // clock is past 16. The clock is the stage's, so the bubble must already be on a canvas.
        _readUntil = Canvas!.Stage.Now + ReadSeconds;
    }

    /// <summary>Comes every frame.</summary>
    public void GoOn()
    {
        if (IsVisible && Canvas!.Stage.Now > _readUntil) IsVisible = false;
    }
}
