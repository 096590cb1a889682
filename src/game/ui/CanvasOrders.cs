namespace userInterface;

/// <summary>What lies above what on the screen, lowest first.</summary>
public static class CanvasOrders
{
    /// <summary>The stick that she walks with. Buttons lie over it.</summary>
    public const int Stick = -1;

    /// <summary>What the villagers advertise while she walks about. The name of the place hangs before it.</summary>
    public const int Banner = -1;

    /// <summary>The HUD and all panels.</summary>
    public const int Panels = 0;

    /// <summary>What shows her the way, also to a door that her things at hand lie over. While a panel is open it is not there.</summary>
    public const int Guide = 10;

    /// <summary>A thing that a scene shows large, over the village.</summary>
    public const int Thing = 30;

    /// <summary>What a scene of her story shows in place of the village: a picture, a black screen, words on it.</summary>
    public const int Story = 40;

    /// <summary>What somebody says.</summary>
    public const int Talk = 50;

    /// <summary>A message that passes by.</summary>
    public const int Notifications = 60;

    /// <summary>A poster that she looks at for a reward, whoever has promised it.</summary>
    public const int Poster = 70;

    public const int Fade = 100;

    /// <summary>What she sees while the screen is black: a place that loads, hours that pass.</summary>
    public const int Loading = 200;

    /// <summary>What she can open at any moment of a scene, also while that shows nothing.</summary>
    public const int OverStory = 250;

    /// <summary>A message can be read whatever else happens.</summary>
    public const int PopUps = 300;

    /// <summary>The sign that the game is busy.</summary>
    public const int Busy = 310;

    public const int Boot = 400;

    /// <summary>Where developers type. Players never see it.</summary>
    public const int Console = 500;
}
