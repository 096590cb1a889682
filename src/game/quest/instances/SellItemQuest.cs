using actor;
using core;
using environment;
using tovarine.util;

namespace quest;

/// <summary>Running quest to sell any item to any shop.</summary>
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
    /// Leads to a shopkeeper in the current place, unless he is the <see cref="QuestInstance.Holder"/>; else to the shop that the quest
    /// names.
    /// </summary>
    protected override Loan<DirectionGuideInstance> CreateGuide()
    {
        if (FindShopkeeperHere() is { } shopkeeper) return DirectionGuidePool.Set(shopkeeper, QuestTexts.SellItems);
        if (quest.spot is null || shop.layout?.FindSpot(quest.spot) is not { } spot) return DirectionGuidePool.Set(shop);

        return DirectionGuidePool.Set(shop, spot.Foot, label: QuestTexts.SellItems);
    }

    private IActor? FindShopkeeperHere() => GLOBAL.CurrentScene.layout?.things
        .Select(static placeObject => placeObject.shop is { } shop ? SystemLocator.ActorSystem.FindActor(shop.owner) : null)
        .FirstOrDefault(shopkeeper => shopkeeper?.Scene == GLOBAL.CurrentScene && shopkeeper.Data != quest.holderData);

    private void OnItemsSold() => Quests.Complete(this);
}
