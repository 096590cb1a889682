using environment;
using rules;

namespace quest;

/// <summary>The player has to go to a place, and may have to do something there.</summary>
public sealed class MoveSceneQuest : QuestData
{
    public required SceneData target { get; init; }

    /// <summary>Fact that is set when the player has done the errand there. Null if arriving is enough.</summary>
    public FactValue? errand { get; init; }

    public override IQuestInstance CreateInstance() => new MoveSceneQuestInstance(this);
}
