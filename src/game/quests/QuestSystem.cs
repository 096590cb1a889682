using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;
using core;
using localization;
using tovarine.util;

namespace quest;

/// <summary>
/// Remembers which quests she has done for good. The front door of this folder. What the game asks of whoever gives them to
/// her stands in <see cref="IQuestSystem"/>.
/// </summary>
public sealed class QuestSystem : IGameSystem
{
    private const int Version = 0;

    // Quests that are still to be done, or paid for.
    private static readonly string[] s_unfinished = ["progress", "claim", "waitToStart", "weeklyBachelor", "weeklyNpc"];

    private readonly List<QuestData> _completed = [];
    private Dictionary<int, QuestData> _questsById = [];

    public string Alias => "QuestSystem";
    public int Priority => 81;
    public LocalizeString Keeps => LeftOutTexts.Story;

    public IEnumerator Initialize()
    {
        _questsById = Stage.Current.Content.All<QuestData>().ToDictionary(static quest => quest.id);
        yield break;
    }

    /// <summary>She has done it for good. What is asked again and again never is.</summary>
    public bool IsCompleted(QuestData quest) => _completed.Contains(quest);

    public void SetComplete(QuestData quest)
    {
        if (quest.isUnique) _completed.AddUnique(quest);
    }

    public void NewGame() => Clear();
    public void Clear() => _completed.Clear();

    public object Save() => new SerializeData(Version, [.. _completed.Select(static quest => quest.id)]);

    public void Load(JsonNode data, LeftOut leftOut)
    {
        var saved = new SavedPart(data, Keeps, leftOut);
        foreach (int id in saved.ReadList<int>("completeUniqueQuest"))
        {
            if (_questsById.TryGetValue(id, out QuestData? quest)) SetComplete(quest);
            else saved.LeaveOut($"there is no quest {id}");
        }
        foreach (string member in s_unfinished.Where(member => saved.ReadList<JsonElement>(member).Count > 0))
        {
            saved.LeaveOut($"nobody can go on with the quests in {member}");
        }
    }

    private sealed record SerializeData(int version, int[] completeUniqueQuest);
}
