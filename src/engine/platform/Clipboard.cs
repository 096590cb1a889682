namespace engine;

/// <summary>Clipboard for text inside the game. With a window, it is replaced by the clipboard of the system.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
