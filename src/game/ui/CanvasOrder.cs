namespace userInterface;

/// <summary>What lies over what on the screen, lowest first. Below all of them, at 0, stands what belongs to a scene, such as the main menu.</summary>
public static class CanvasOrder
{
    public const int Panels = 10;
    public const int Fade = 20;
    public const int Loading = 30;
    public const int PopUps = 40;
    public const int Busy = 50;
}
