using System.Text.Json;
using dialog;
using relation;

namespace quest;

/// <summary>He is glad when she brings it, and says so. If she does not, nobody is cross.</summary>
public sealed class RequestItemQuestInstance(RequestItemQuest quest)
    : WantedItem(quest, quest.target ?? quest.itemCollection?.RandomItem(), quest.count, quest.dayCount)
{
    /// <summary>How much fonder he is of her for it.</summary>
    public const int Points = 25;

    // Saves have always known a thing that she gets, and how good it is. She gets what stands on her notice board.
    public override string Serialize() =>
        JsonSerializer.Serialize(new SerializeData(Target?.id ?? 0, rewardItemID: 0, targetQuality: 0, CountLeft, DaysLeft));

    protected override void Thank()
    {
        Holder?.AddRelation(Points);
        Say(DialogMark.QUEST_SUCCESS);
        Quests.Complete(this);
    }

    protected override void OnDayStarted()
    {
        if (quest.noTime || --DaysLeft > 0) return;

        Quests.Fail(this);
        Write("fail");
    }

    private sealed record SerializeData(int targetItemID, int rewardItemID, int targetQuality, int countLeft, int dayLeft);
}
