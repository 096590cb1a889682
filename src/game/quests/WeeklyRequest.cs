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

    /// <summary>What she was asked last, also when it is over.</summary>
    public QuestData? Last { get; set; }

    /// <summary>
    /// Somebody thinks of something. Each villager has the same chance, however many wishes he has. What she was asked last
    /// only comes again when nobody wants anything else.
    /// </summary>
    public void Draw(IEnumerable<RequestItemQuest> wishes)
    {
        RequestItemQuest[] all = [.. wishes.Where(CanBeAsked)];
        RequestItemQuest[][] askers =
        [
            .. all.Where(wish => wish != Last || all.Length == 1)
                .GroupBy(static wish => wish.holderData).Select(static his => his.ToArray()),
        ];
        Current = askers.Length > 0 ? askers.RandomItem().RandomItem() : null;
        Last = Current ?? Last;
    }

    private bool CanBeAsked(RequestItemQuest wish) =>
        wish is { holderData: { } person, weekly: { } rule }
        && canAsk(person) && !wish.HasHolderLeft && !Romance.IsSilent(person) && rule.Evaluate();
}
