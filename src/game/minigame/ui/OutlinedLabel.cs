using userInterface;

namespace minigame;

/// <summary>Centered text with an outline, readable on any background.</summary>
internal sealed class OutlinedLabel : Element
{
    private readonly Label _edge;
    private readonly Label _letters;

    public OutlinedLabel(UITheme theme)
    {
        (_edge, _letters) = (Written("edgeOfSmallWord"), Written("smallWord"));
        Width = Height = 0;
        Children = [_edge, _letters];

        Label Written(string style) => new("", theme.Text(style)) { Anchor = Anchor.Middle, Wraps = false };
    }

    public string Text { set => _edge.Text = _letters.Text = value; }
}
