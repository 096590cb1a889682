namespace userInterface;

/// <summary>Drawing order of the game's canvases. A canvas with a higher number covers those with lower ones.</summary>
public static class CanvasOrders
{
    /// <summary>The virtual joystick for walking. Buttons lie over it.</summary>
    public const int Joystick = -1;

    /// <summary>The advertising banner over the village. The sign with the name of the place lies over it.</summary>
    public const int Banner = -1;

    /// <summary>The HUD and all panels.</summary>
    public const int Panels = 0;

    /// <summary>Arrows and banners that guide the player. They lie over the HUD, and some banners over panels.</summary>
    public const int Guide = 10;

    /// <summary>An item that a cutscene shows enlarged, over the village.</summary>
    public const int EnlargedItem = 30;

    /// <summary>The full-screen part of a cutscene that covers the village: a picture, a black screen, text on it.</summary>
    public const int Cutscene = 40;

    /// <summary>Dialogue.</summary>
    public const int Dialog = 50;

    /// <summary>Notifications, see <see cref="GameNotification"/>.</summary>
    public const int Notifications = 60;

    /// <summary>Advertising posters that the player watches for a reward.</summary>
    public const int Advertisement = 70;

    public const int Fade = 100;

    /// <summary>What is visible while the screen is black: the loading screen, and the animation for hours that pass.</summary>
    public const int Loading = 200;

    /// <summary>
    /// Panels that the player opens during a cutscene. They must be visible even if the cutscene shows a black screen.
    /// </summary>
    public const int OverCutscene = 250;

    /// <summary>Pop-ups. They lie over all other parts of the game, so that they can always be read.</summary>
    public const int PopUps = 300;

    /// <summary>The busy indicator.</summary>
    public const int Busy = 310;

    public const int Boot = 400;

    /// <summary>The developer console.</summary>
    public const int Console = 500;
}
