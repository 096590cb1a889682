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

    protected override void Follow()
    {
        SetUp(() => GameEvents.ItemsSold += OnItemsSold, () => GameEvents.ItemsSold -= OnItemsSold);
        SetUp(() => GameEvents.SceneChanged += LeadAnew, () => GameEvents.SceneChanged -= LeadAnew);
    }

    /// <summary>
    /// Leads to a shopkeeper in the current place, unless he is the quest giver; else to the shop that the quest names.
    /// </summary>
    protected override Loan<DirectionGuideInstance> CreateGuide() =>
        FindKeeperHere() is { } keeper ? DirectionGuidePool.Set(keeper, QuestTexts.SellThings)
        : quest.spot is not null && shop.layout?.FindMark(quest.spot) is { } spot
            ? DirectionGuidePool.Set(shop, spot.Foot, label: QuestTexts.SellThings)
            : DirectionGuidePool.Set(shop);

    private IActor? FindKeeperHere() => GLOBAL.CurrentScene.layout?.things
        .Select(static thing => thing.shop is { } shop ? SystemLocator.ActorSystem.FindActor(shop.owner) : null)
        .FirstOrDefault(keeper => keeper?.Scene == GLOBAL.CurrentScene && keeper.Data != quest.holderData);

    private void OnItemsSold() => Quests.Complete(this);
}
