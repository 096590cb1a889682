using actor;
using relation;
using tovarine.util;

namespace quest;

/// <summary>
/// What one of the villagers has asked of her on a Monday. There are two: one from a man whom she can marry, and one from
/// anybody else.
/// </summary>
/// <param name="canAsk">Who may ask this one.</param>
public sealed class WeeklyRequest(Predicate<NPCData> canAsk)
{
    /// <summary>What she is asked, or null when nobody has thought of anything, or it is over.</summary>
    public QuestData? Current { get; set; }

    /// <summary>All that she has been asked so far, each once, and what she was asked last at the end.</summary>
    public List<QuestData> Asked { get; } = [];

    /// <summary>
    /// Somebody thinks of something. Each villager has the same chance, however many wishes he has, and he repeats himself as late
    /// as he can. What she was asked last only comes again when nobody wants anything else.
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
