using environment;

namespace quest;

/// <summary>She is to go somewhere.</summary>
public sealed class MoveSceneQuest : QuestData
{
    public required SceneData target { get; init; }

    public override IQuestInstance CreateInstance() => new MoveSceneQuestInstance(this);
}
