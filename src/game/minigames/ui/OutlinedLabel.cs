using userInterface;

namespace minigame;

/// <summary>Centred text with outlined letters, readable on any background.</summary>
internal sealed class EdgedWords : Element
{
    private readonly Label _edge;
    private readonly Label _letters;

    public EdgedWords(Kit kit)
    {
        (_edge, _letters) = (Written("edgeOfSmallWord"), Written("smallWord"));
        Width = Height = 0;
        Children = [_edge, _letters];

        Label Written(string style) => new("", kit.Text(style)) { Anchor = Anchor.Middle, Wraps = false };
    }

    public string Text { set => _edge.Text = _letters.Text = value; }
}
