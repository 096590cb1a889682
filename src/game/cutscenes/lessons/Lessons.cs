using System.Collections;
using System.Numerics;
using actor;
using core;

namespace cutscene;

/// <summary>Gives a lesson: to its end, or until it is broken off. What it lights or opens it puts back in <c>finally</c>.</summary>
internal delegate IEnumerator Teach(Performance scene, GamePlayMode hands);

/// <summary>All lessons that a scene can hold, as authors call them. A new one is one more line in the table.</summary>
internal static class Lessons
{
    private static readonly Dictionary<string, Teach> s_table = new()
    {
        ["look for Ibu"] = LookForCaller,
        ["work long"] = static (_, hands) => FirstShift.Work(hands, isLong: true),
        ["work short"] = static (_, hands) => FirstShift.Work(hands, isLong: false),
        ["shop"] = static (_, _) => FirstMeal.Buy(),
        ["eat"] = static (_, _) => FirstMeal.Eat(),
        ["sow"] = static (_, _) => FirstSeeds.Sow(),
        ["water"] = FirstSeeds.Water,
    };

    public static Teach? Find(string name) => s_table.GetValueOrDefault(name);

    /// <summary>Somebody is hidden behind something, and calls how near she is, until she stands before him.</summary>
    private static IEnumerator LookForCaller(Performance scene, GamePlayMode hands)
    {
        const float far = 9, near = 4, found = 2.2f;
        const float secondsBetweenCalls = 4;

        CutscenePawn hidden = hands.Words.Calls[0].Speaker.OnStage(scene)[0];
        (string? lastCall, double nextCall) = (null, 0);
        while (Vector2.Distance(GLOBAL.Player.Position, hidden.Locomotion.Position) is > found and var distance)
        {
            string call = distance > far ? "far off" : distance > near ? "nearer" : "beside her";
            if (call != lastCall || Stage.Current.Now > nextCall)
            {
                hands.Words.Call(scene, call);
                (lastCall, nextCall) = (call, Stage.Current.Now + secondsBetweenCalls);
            }
            yield return null;
        }
    }
}
