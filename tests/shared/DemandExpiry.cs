using core;
using cutscene;
using quest;

namespace shared;

/// <summary>Makes demands of the antagonists expire.</summary>
public static class DemandExpiry
{
    /// <summary>Loads the demands as if their time had run out.</summary>
    public static void Expire(params IEnumerable<QuestData> demands)
    {
        string entries = string.Join(", ", demands.Select(static demand =>
            $$"""{ "id": {{demand.id}}, "data": { "dayLeft": 0, "isFail": true } }"""));
        SystemLocator.QuestSystem.Load($$"""{ "progress": [{{entries}}] }""");
    }

    /// <summary>Makes the demands expire whose failure the cutscene shows.</summary>
    public static void ExpireFor(CutsceneGraph cutscene) =>
        Expire(Stage.Current.Content.All<AntagonistQuest>().Where(demand => demand.cutsceneFail == cutscene));
}
