using core;
using cutscene;

namespace quest;

/// <summary>Lets her have forgotten what somebody has demanded of her.</summary>
public static class Forgetting
{
    /// <summary>Their days ran out in the night.</summary>
    public static void Forget(params IEnumerable<QuestData> demands)
    {
        string entries = string.Join(", ", demands.Select(static demand =>
            $$"""{ "id": {{demand.id}}, "data": { "dayLeft": 0, "isFail": true } }"""));
        SystemLocator.QuestSystem.Load($$"""{ "progress": [{{entries}}] }""");
    }

    /// <summary>The same with whatever this scene is about.</summary>
    public static void ForgetFor(CutsceneGraph scene) =>
        Forget(Stage.Current.Content.All<AntagonistQuest>().Where(demand => demand.cutsceneFail == scene));
}
