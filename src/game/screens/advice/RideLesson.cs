using core;
using environment;
using phone;
using userInterface;

namespace screens;

/// <summary>Her first way to the river is a long one: her phone opens by itself, and Mang Pepeng takes her there for nothing.</summary>
internal static class RideLesson
{
    private const string Start = "so_Scene - Area 2", Goal = "so_Scene - Area 4";

    /// <summary>She stands in the square, and has been told to whom she is to go.</summary>
    public static bool IsDue(ContentView top) => top is HUD && GLOBAL.CurrentScene.name == Start
        && !Advice.Find(AdviceTexts.Ride).IsKnown && Advice.HasSeen("Utang") && !Advice.HasSeen("Joran Mbah Karto");

    public static void Begin() =>
        UISystem.Panels.Push<GamePlayMenu>(static phone => phone.SetTutorial((int)PhoneButton.FastTravel, ShowWay));

    private static void ShowWay() =>
        (UISystem.Panels.Top as MapView)?.SetTutorial(Stage.Current.Content.Get<SceneData>(Goal));
}
