namespace userInterface;

/// <summary>The scroll bar beside a list.</summary>
public class Scroller(UITheme theme, ScrollArea area) : ScrollBar(area, theme.Picture("scroll-track"), theme.Picture("scroll-thumb"));
