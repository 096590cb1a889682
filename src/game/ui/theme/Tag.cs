/*
 * Draws the kit's tag piece around one centred label that never wraps; Text reads and writes that
 * label directly.
 */
namespace userInterface;

/// <summary>A short label on a card.</summary>
public class Tag : Image
{
    private readonly Label _word;

    public Tag(Kit kit, string word) : base(kit.Piece("tag"))
    {
        _word = new Label(word, kit.Text("small")) { Wraps = false };
        Padding = kit.Inside("tag");
        Align = Anchor.Middle;
        Children = [_word];
    }

    public string Text { get => _word.Text; set => _word.Text = value; }
}
