using actor;
using relation;
using tovarine.util;

namespace quest;

/// <summary>
/// The request that a villager makes each Monday. There are two of them: one by a bachelor, one by any other villager.
/// </summary>
/// <param name="canAsk">Filters the villagers who can make this request.</param>
public sealed class WeeklyRequest(Predicate<NPCData> canAsk)
{
    /// <summary>The current request, or null.</summary>
    public QuestData? Current { get; set; }

    /// <summary>All requests made so far, without duplicates, the latest last.</summary>
    public List<QuestData> Asked { get; } = [];

    /// <summary>
    /// Draws the next request: first a villager, so that each has the same chance, then one of his requests that he has never made,
    /// or else the oldest. The latest request is only repeated if there is no other.
    /// </summary>
    public void Draw(IEnumerable<RequestItemQuest> wishes)
    {
        RequestItemQuest[] all = [.. wishes.Where(CanBeAsked)];
        RequestItemQuest[][] askers =
        [
            .. all.Where(wish => all.Length == 1 || wish != Asked.LastOrDefault())
                .GroupBy(static wish => wish.holderData).Select(his => his.Due(Asked.IndexOf)),
        ];
        Current = askers.Length > 0 ? askers.RandomItem().RandomItem() : null;
        if (Current is not null) Asked.MoveToEnd(Current);
    }

    private bool CanBeAsked(RequestItemQuest wish) =>
        wish is { holderData: { } person, weekly: { } rule }
        && canAsk(person) && !wish.HasHolderLeft && !Romance.IsSilent(person) && rule.Evaluate();
}
