using System.Collections;
using player;

namespace cutscene;

/// <summary>Coroutine of a tutorial. It may be stopped at any yield, so it restores in <c>finally</c> what it has changed.</summary>
internal delegate IEnumerator TutorialSteps(CutscenePlayback playback, GamePlayMode gamePlayMode);

/// <summary>All tutorials that a cutscene can contain, by their names in the scripts. Add new ones to the table.</summary>
internal static class CutsceneTutorials
{
    private static readonly Dictionary<string, TutorialSteps> s_table = new()
    {
        ["look for Ibu"] = HideAndSeek.Play,
        ["bag"] = static (_, gamePlayMode) => BagTutorial.Play(gamePlayMode),
        ["red light"] = RedLight.Play,
        ["work long"] = static (_, gamePlayMode) => WorkTutorial.Work(gamePlayMode, isLong: true),
        ["work short"] = static (_, gamePlayMode) => WorkTutorial.Work(gamePlayMode, isLong: false),
        ["shop"] = static (_, gamePlayMode) => MealTutorial.Buy(gamePlayMode),
        ["eat"] = static (_, _) => MealTutorial.Eat(),
        ["sow"] = static (_, _) => GardeningTutorial.Sow(),
        ["water"] = GardeningTutorial.Water,
        ["fish"] = static (_, gamePlayMode) => FishingTutorial.Fish(gamePlayMode),
        ["cook"] = static (_, gamePlayMode) => RecipeTutorial.Cook(gamePlayMode),
        ["craft"] = static (_, gamePlayMode) => RecipeTutorial.Craft(gamePlayMode, "Keset Sandal"),
        ["dress"] = static (_, gamePlayMode) => DressTutorial.PutOn(gamePlayMode),
        ["train"] = static (_, _) => TrainingTutorial.Train(ActivityType.Gym),
    };

    public static TutorialSteps? Find(string name) => s_table.GetValueOrDefault(name);
}
