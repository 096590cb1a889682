using actor;
using core;
using item;
using tovarine.util;

namespace relation;

/// <summary>
/// What villagers wish for, and may ask of her. The further her romance is, the more lists there are, and the harder ones.
/// </summary>
public sealed class RequestLists
{
    // For everybody, from the first day on.
    public required ItemDataCollection makananAwal { get; init; } = [];
    public required ItemDataCollection barangAwal { get; init; } = [];

    public required ItemDataCollection makananGampang { get; init; } = [];
    public required ItemDataCollection barangGampang { get; init; } = [];
    public required ItemDataCollection ikanGampang { get; init; } = [];
    public required ItemDataCollection hasilKebun { get; init; } = [];
    public required ItemDataCollection makananSedang { get; init; } = [];
    public required ItemDataCollection barangSedang { get; init; } = [];
    public required ItemDataCollection ikanSedang { get; init; } = [];
    public required ItemDataCollection makananSusah { get; init; } = [];
    public required ItemDataCollection ikanSusah { get; init; } = [];

    private ItemDataCollection[] Easy => [makananAwal, barangAwal];

    /// <summary>Any of those that she may be asked for now.</summary>
    public ItemDataCollection Pick()
    {
        ItemDataCollection[] lists = [.. Easy, .. Harder().SelectMany(static more => more)];
        return lists.RandomItem();
    }

    /// <summary>One of the hardest of them.</summary>
    public ItemDataCollection PickTop() => Harder().FirstOrDefault(Easy).RandomItem();

    /// <summary>What each step adds that she has taken with the man who is fondest of her, the last one first.</summary>
    private IEnumerable<ItemDataCollection[]> Harder()
    {
        if (SystemLocator.RelationSystem.Ranking.At(0)?.Data is not BachelorData man) yield break;

        bool HasHad(BachelorEvent step) => GLOBAL.BachelorEventBinding.HasHad(man, step);
        if (HasHad(BachelorEvent.Dating)) yield return [ikanSusah, makananSusah, barangSedang];
        if (HasHad(BachelorEvent.Jadian)) yield return [ikanSedang, makananSedang, barangGampang];
        if (HasHad(BachelorEvent.Crush)) yield return [hasilKebun, ikanGampang, makananGampang];
    }
}
