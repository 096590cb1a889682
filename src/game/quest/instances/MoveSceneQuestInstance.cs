using actor;
using core;
using environment;
using tovarine.util;

namespace quest;

/// <summary>Completed when the player character arrives in the place, or when the player has done the errand there.</summary>
public sealed class MoveSceneQuestInstance(MoveSceneQuest quest) : QuestInstance(quest)
{
    public override void Begin()
    {
        bool isAlreadyDone = GLOBAL.CurrentScene == quest.target && quest.errand is null;
        if (!isAlreadyDone)
        {
            base.Begin();
            return;
        }
        if (quest.reward.Count > 0) Quests.MarkStarted(this); // only a started quest gives its reward
        Quests.Complete(this);
    }

    protected override void StartTracking()
    {
        if (quest.errand?.Get() is { } errand) SetUp(() => errand.OnChange += OnErrandDone, () => errand.OnChange -= OnErrandDone);
        else SetUp(() => GameEvents.SceneChanged += OnSceneChanged, () => GameEvents.SceneChanged -= OnSceneChanged);
    }

    protected override Loan<DirectionGuideInstance> CreateGuide() => DirectionGuidePool.Set(quest.target, releaseOnArrival: true);

    private void OnSceneChanged()
    {
        if (GLOBAL.CurrentScene == quest.target) Quests.Complete(this);
    }

    private void OnErrandDone(int value)
    {
        if (value > 0) Quests.Complete(this);
    }
}
