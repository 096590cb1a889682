using actor;
using relation;
using tovarine.util;

namespace quest;

/// <summary>
/// The request that a villager makes on a Monday. There are two of them each week: one by a bachelor, one by any other villager.
/// </summary>
/// <param name="canRequest">Filters the villagers who can make this request.</param>
public sealed class WeeklyRequest(Predicate<NPCData> canRequest)
{
    /// <summary>The current request, or null.</summary>
    public QuestData? Current { get; set; }

    /// <summary>All requests made so far, without duplicates, the latest last.</summary>
    public List<QuestData> PastRequests { get; } = [];

    /// <summary>
    /// Draws the next request: first a villager, so that each has the same chance, then one of his requests that he has never made,
    /// or else the oldest. The latest request is only repeated if there is no other.
    /// </summary>
    public void Draw(IEnumerable<RequestItemQuest> requests)
    {
        RequestItemQuest[] available = [.. requests.Where(IsAvailable)];
        RequestItemQuest[][] candidatesByVillager =
        [
            .. available.Where(request => available.Length == 1 || request != PastRequests.LastOrDefault())
                .GroupBy(static request => request.holderData).Select(group => group.LeastRecentlyUsed(PastRequests.IndexOf)),
        ];
        Current = candidatesByVillager.Length > 0 ? candidatesByVillager.RandomItem().RandomItem() : null;
        if (Current is not null) PastRequests.MoveToEnd(Current);
    }

    private bool IsAvailable(RequestItemQuest request) =>
        request is { holderData: { } person, weekly: { } rule }
        && canRequest(person) && !request.HasHolderLeft && !Romance.IsSilent(person) && rule.Evaluate();
}
