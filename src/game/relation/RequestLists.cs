using actor;
using core;
using item;
using tovarine.util;

namespace relation;

/// <summary>
/// Lists of items that villagers may wish for or request. The further the player's best romance has come, the more and the harder
/// lists are in use.
/// </summary>
public sealed class RequestLists
{
    // Food (makanan) and goods (barang) that are in use from the first day.
    public required ItemDataCollection makananAwal { get; init; } = [];
    public required ItemDataCollection barangAwal { get; init; } = [];

    // Easy: food, goods, fish (ikan) and garden produce.
    public required ItemDataCollection makananGampang { get; init; } = [];
    public required ItemDataCollection barangGampang { get; init; } = [];
    public required ItemDataCollection ikanGampang { get; init; } = [];
    public required ItemDataCollection hasilKebun { get; init; } = [];

    // Medium
    public required ItemDataCollection makananSedang { get; init; } = [];
    public required ItemDataCollection barangSedang { get; init; } = [];
    public required ItemDataCollection ikanSedang { get; init; } = [];

    // Hard
    public required ItemDataCollection makananSusah { get; init; } = [];
    public required ItemDataCollection ikanSusah { get; init; } = [];

    private ItemDataCollection[] InitialLists => [makananAwal, barangAwal];

    /// <summary>Picks one of all lists in use.</summary>
    public ItemDataCollection Pick()
    {
        ItemDataCollection[] lists = [.. InitialLists, .. GetLaterLists().SelectMany(static group => group)];
        return lists.RandomItem();
    }

    /// <summary>Picks one of the hardest lists in use.</summary>
    public ItemDataCollection PickTop() => GetLaterLists().FirstOrDefault(InitialLists).RandomItem();

    /// <summary>The lists that are added by each step of the romance with the highest-ranked bachelor, the latest step first.</summary>
    private IEnumerable<ItemDataCollection[]> GetLaterLists()
    {
        if (SystemLocator.RelationSystem.Ranking.At(0)?.Data is not BachelorData bachelor) yield break;

        if (HasReached(BachelorEvent.Dating)) yield return [ikanSusah, makananSusah, barangSedang];
        if (HasReached(BachelorEvent.Jadian)) yield return [ikanSedang, makananSedang, barangGampang];
        if (HasReached(BachelorEvent.Crush)) yield return [hasilKebun, ikanGampang, makananGampang];

        bool HasReached(BachelorEvent step) => GLOBAL.BachelorEventBinding.WasCompletedWith(bachelor, step);
    }
}
