using actor;
using core;
using environment;
using tovarine.util;

namespace quest;

/// <summary>The player has to sell any item to any shop.</summary>
public sealed class SellItemQuest(ScriptedQuest quest, SceneData shop) : QuestInstance(quest)
{
    public override void Begin()
    {
        base.Begin();
        ShowGuide(true);
    }

    protected override void StartTracking()
    {
        SetUp(() => GameEvents.ItemsSold += OnItemsSold, () => GameEvents.ItemsSold -= OnItemsSold);
        SetUp(() => GameEvents.SceneChanged += ReplaceGuide, () => GameEvents.SceneChanged -= ReplaceGuide);
    }

    /// <summary>
    /// Leads to a shopkeeper in the current place, unless he is the quest giver; else to the shop that the quest names.
    /// </summary>
    protected override Loan<DirectionGuideInstance> CreateGuide() =>
        FindShopkeeperHere() is { } shopkeeper ? DirectionGuidePool.Set(shopkeeper, QuestTexts.SellItems)
        : quest.spot is not null && shop.layout?.FindMark(quest.spot) is { } spot
            ? DirectionGuidePool.Set(shop, spot.Foot, label: QuestTexts.SellItems)
            : DirectionGuidePool.Set(shop);

    private IActor? FindShopkeeperHere() => GLOBAL.CurrentScene.layout?.things
        .Select(static placeObject => placeObject.shop is { } shop ? SystemLocator.ActorSystem.FindActor(shop.owner) : null)
        .FirstOrDefault(shopkeeper => shopkeeper?.Scene == GLOBAL.CurrentScene && shopkeeper.Data != quest.holderData);

    private void OnItemsSold() => Quests.Complete(this);
}
