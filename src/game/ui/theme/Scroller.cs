namespace userInterface;

/// <summary>The scroll bar beside a list.</summary>
public class Scroller(Kit kit, ScrollArea area) : ScrollBar(area, kit.Piece("scroll-track"), kit.Piece("scroll-thumb"));
