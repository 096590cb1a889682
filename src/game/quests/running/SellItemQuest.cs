using actor;
using gameEvent;
using tovarine.util;

namespace quest;

/// <summary>She is to sell something, whatever it is and whoever buys it.</summary>
public sealed class SellItemQuest(ScriptedQuest quest) : QuestInstance(quest)
{
    protected override void Follow()
    {
        SetUp(() => GameEvents.ItemsSold += OnItemsSold, () => GameEvents.ItemsSold -= OnItemsSold);
        ShowGuide(true);
    }

    protected override Loan<DirectionGuideInstance> Lead() =>
        quest.spot is not null && quest.targetScene?.layout?.FindMark(quest.spot) is { } spot
            ? DirectionGuidePool.Set(quest.targetScene, spot.at / Thing.DrawingUnits, releaseOnArrival: false, arrivalDistance: 1, null)
            : DirectionGuidePool.Set(quest.targetScene!, releaseOnArrival: false);

    private void OnItemsSold() => Quests.Complete(this);
}
