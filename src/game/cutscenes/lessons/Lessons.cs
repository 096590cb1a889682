using System.Collections;
using player;

namespace cutscene;

/// <summary>Gives a lesson: to its end, or until it is broken off. What it lights or opens it puts back in <c>finally</c>.</summary>
internal delegate IEnumerator Teach(Performance scene, GamePlayMode hands);

/// <summary>All lessons that a scene can hold, as authors call them. A new one is one more line in the table.</summary>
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
