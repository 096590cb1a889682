using System.Collections;
using player;

namespace cutscene;

/// <summary>Coroutine of a tutorial. It may be stopped at any yield, so it restores in <c>finally</c> what it has changed.</summary>
internal delegate IEnumerator TutorialSteps(CutscenePlayback playback, PlayerTask task);

/// <summary>All tutorials that a cutscene can contain, by their names in the scripts. Add new ones to the table.</summary>
internal static class CutsceneTutorials
{
    private static readonly Dictionary<string, TutorialSteps> s_table = new()
    {
        ["look for Ibu"] = HideAndSeek.Play,
        ["bag"] = static (_, task) => BagTutorial.Play(task),
        ["red light"] = RedLight.Play,
        ["work long"] = static (_, task) => WorkTutorial.Work(task, isFirstShift: true),
        ["work short"] = static (_, task) => WorkTutorial.Work(task, isFirstShift: false),
        ["shop"] = static (_, task) => MealTutorial.Buy(task),
        ["eat"] = static (_, _) => MealTutorial.Eat(),
        ["sow"] = static (_, _) => GardeningTutorial.Sow(),
        ["water"] = GardeningTutorial.Water,
        ["fish"] = static (_, task) => FishingTutorial.Fish(task),
        ["cook"] = static (_, task) => RecipeTutorial.Cook(task),
        ["craft"] = static (_, task) => RecipeTutorial.Craft(task, "Keset Sandal"),
        ["dress"] = static (_, task) => DressTutorial.PutOn(task),
        ["train"] = static (_, _) => TrainingTutorial.Train(ActivityType.Gym),
    };

    public static TutorialSteps? Find(string name) => s_table.GetValueOrDefault(name);
}
