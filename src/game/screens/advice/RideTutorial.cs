using core;
using environment;
using phone;
using userInterface;

namespace screens;

/// <summary>
/// Tutorial for rides: when the player character has her first long way to go, the phone opens by itself and offers a free ride.
/// </summary>
internal static class RideTutorial
{
    private const string StartPlace = "Area 2", TargetPlace = "Area 4";

    /// <summary>
    /// Whether to start the tutorial: the player character is in the village square and knows whom to visit at the river.
    /// </summary>
    public static bool IsDue(ContentView top) => top is HUD && GLOBAL.CurrentScene.ShortName == StartPlace
        && !Advice.Find(AdviceTexts.Ride).IsKnown && Advice.HasSeen("Utang") && !Advice.HasSeen("Joran Mbah Karto");

    public static void Begin() =>
        UISystem.Panels.Push<GamePlayMenu>(static phone => phone.SetTutorial((int)PhoneButton.FastTravel, StartOnMap));

    private static void StartOnMap() =>
        (UISystem.Panels.Top as MapView)?.SetTutorial(Stage.Current.Content.Get<SceneData>(TargetPlace));
}
