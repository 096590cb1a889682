using actor;
using core;
using environment;
using tovarine.util;

namespace quest;

/// <summary>She is to sell something, whatever it is and whoever buys it.</summary>
public sealed class SellItemQuest(ScriptedQuest quest, SceneData shop) : QuestInstance(quest)
{
    protected override void Follow()
    {
        SetUp(() => GameEvents.ItemsSold += OnItemsSold, () => GameEvents.ItemsSold -= OnItemsSold);
        ShowGuide(true);
    }

    protected override Loan<DirectionGuideInstance> Lead() =>
        quest.spot is not null && shop.layout?.FindMark(quest.spot) is { } spot
            ? DirectionGuidePool.Set(
                shop, spot.at / Thing.DrawingUnits, releaseOnArrival: false, arrivalDistance: 1, null, QuestTexts.SellThings)
            : DirectionGuidePool.Set(shop, releaseOnArrival: false);

    private void OnItemsSold() => Quests.Complete(this);
}
