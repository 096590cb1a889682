namespace userInterface;

/// <summary>
/// The centred area of 1920 x 1080 units that panels are designed for. A wider window shows more of the village at the sides.
/// </summary>
public class ScreenPage : Element
{
    public ScreenPage()
    {
        Anchor = Anchor.Center;
        Width = 1920;
        Height = 1080;
    }
}
