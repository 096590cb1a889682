using System.Collections;
using player;

namespace cutscene;

/// <summary>Coroutine of a tutorial. It may be stopped at any yield, so it restores in <c>finally</c> what it has changed.</summary>
internal delegate IEnumerator TutorialSteps(CutscenePlayback scene, GamePlayMode hands);

/// <summary>All tutorials that a cutscene can contain, by their names in the scripts. Add new ones to the table.</summary>
internal static class CutsceneTutorials
{
    private static readonly Dictionary<string, TutorialSteps> s_table = new()
    {
        ["look for Ibu"] = HideAndSeek.Play,
        ["bag"] = static (_, hands) => BagTutorial.Play(hands),
        ["red light"] = RedLight.Play,
        ["work long"] = static (_, hands) => WorkTutorial.Work(hands, isLong: true),
        ["work short"] = static (_, hands) => WorkTutorial.Work(hands, isLong: false),
        ["shop"] = static (_, hands) => MealTutorial.Buy(hands),
        ["eat"] = static (_, _) => MealTutorial.Eat(),
        ["sow"] = static (_, _) => GardeningTutorial.Sow(),
        ["water"] = GardeningTutorial.Water,
        ["fish"] = static (_, hands) => FishingTutorial.Fish(hands),
        ["cook"] = static (_, hands) => RecipeTutorial.Cook(hands),
        ["craft"] = static (_, hands) => RecipeTutorial.Craft(hands, "Keset Sandal"),
        ["dress"] = static (_, hands) => DressTutorial.PutOn(hands),
        ["train"] = static (_, _) => TrainingTutorial.Train(ActivityType.Gym),
    };

    public static TutorialSteps? Find(string name) => s_table.GetValueOrDefault(name);
}
