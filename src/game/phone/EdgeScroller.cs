using userInterface;

namespace phone;

/// <summary>The narrow scroll bar at the right edge of the phone's screen.</summary>
internal sealed class EdgeScroller : Scroller
{
    public EdgeScroller(UITheme theme, ScrollArea list) : base(theme, list)
    {
        X = 639;
        Width = 12;
        Margin = new Edges(0, 16, 0, 44); // the corners of the phone are round
    }
}
