using userInterface;

namespace phone;

/// <summary>The thin scroll bar on the edge of her phone, as high as it is told to be. Nothing that she reads lies there.</summary>
internal sealed class EdgeScroller : Scroller
{
    public EdgeScroller(Kit kit, ScrollArea list) : base(kit, list)
    {
        X = 639;
        Width = 12;
        Margin = new Edges(0, 16, 0, 44); // the corners of the phone are round
    }
}
