namespace userInterface;

/// <summary>The middle of the screen, as large as panels are drawn for. A wider window shows more of the village beside it.</summary>
public class ScreenPage : Element
{
    public ScreenPage() => (Anchor, Width, Height) = (Anchor.Middle, 1920, 1080);
}
