/*
 * Stacks two labels that always get the same text, the filling after the outline so that it lies
 * on top.
 */
using userInterface;

namespace minigame;

/// <summary>Centered text with an outline, readable on any background.</summary>
internal sealed class OutlinedLabel : Element
{
    private readonly Label _outline;
    private readonly Label _filling;

    public OutlinedLabel(UITheme theme)
    {
        _outline = CreateLabel("edgeOfSmallWord");
        _filling = CreateLabel("smallWord");
        // Without a size, the element is a point on which both labels are centered.
        Width = Height = 0;
        Children = [_outline, _filling];

        Label CreateLabel(string style) => new("", theme.Style(style)) { Anchor = Anchor.Center, Wraps = false };
    }

    public string Text { set => _outline.Text = _filling.Text = value; }
}
