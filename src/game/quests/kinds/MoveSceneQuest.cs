using environment;
using rules;

namespace quest;

/// <summary>She is to go somewhere, and may have something to do there.</summary>
public sealed class MoveSceneQuest : QuestData
{
    public required SceneData target { get; init; }

    /// <summary>What stories write down when she has done it there. Without this it is enough to arrive.</summary>
    public FactValue? errand { get; init; }

    public override IQuestInstance CreateInstance() => new MoveSceneQuestInstance(this);
}
