using actor;
using core;
using environment;
using tovarine.util;

namespace quest;

/// <summary>She is to sell something, whatever it is and whoever buys it.</summary>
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

    /// <summary>To whoever keeps a shop where she is: he buys, too. Else, or if he has sent her, to the one of whom she was told.</summary>
    protected override Loan<DirectionGuideInstance> Lead() =>
        FindKeeperHere() is { } keeper ? DirectionGuidePool.Set(keeper, QuestTexts.SellThings)
        : quest.spot is not null && shop.layout?.FindMark(quest.spot) is { } spot
            ? DirectionGuidePool.Set(shop, spot.Foot, label: QuestTexts.SellThings)
            : DirectionGuidePool.Set(shop);

    private IActor? FindKeeperHere() => GLOBAL.CurrentScene.layout?.things
        .Select(static thing => thing.shop is { } shop ? SystemLocator.ActorSystem.FindActor(shop.owner) : null)
        .FirstOrDefault(keeper => keeper?.Scene == GLOBAL.CurrentScene && keeper.Data != quest.holderData);

    private void OnItemsSold() => Quests.Complete(this);
}
