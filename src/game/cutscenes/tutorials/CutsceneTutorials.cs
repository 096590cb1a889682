using System.Collections;
using player;

namespace cutscene;

/// <summary>Coroutine of a tutorial. It may be stopped at any yield, so it restores in <c>finally</c> what it has changed.</summary>
internal delegate IEnumerator Teach(Performance scene, GamePlayMode hands);

/// <summary>All tutorials that a cutscene can contain, by their names in the scripts. Add new ones to the table.</summary>
internal static class Lessons
{
    private static readonly Dictionary<string, Teach> s_table = new()
    {
        ["look for Ibu"] = HideAndSeek.Play,
        ["bag"] = static (_, hands) => FirstBag.Play(hands),
        ["red light"] = RedLight.Play,
        ["work long"] = static (_, hands) => FirstShift.Work(hands, isLong: true),
        ["work short"] = static (_, hands) => FirstShift.Work(hands, isLong: false),
        ["shop"] = static (_, hands) => FirstMeal.Buy(hands),
        ["eat"] = static (_, _) => FirstMeal.Eat(),
        ["sow"] = static (_, _) => FirstSeeds.Sow(),
        ["water"] = FirstSeeds.Water,
        ["fish"] = static (_, hands) => FirstCatch.Fish(hands),
        ["cook"] = static (_, hands) => FirstMaking.Cook(hands),
        ["craft"] = static (_, hands) => FirstMaking.Craft(hands, "Keset Sandal"),
        ["dress"] = static (_, hands) => FirstDress.PutOn(hands),
        ["train"] = static (_, _) => FirstTraining.Train(ActivityType.Gym),
    };

    public static Teach? Find(string name) => s_table.GetValueOrDefault(name);
}
