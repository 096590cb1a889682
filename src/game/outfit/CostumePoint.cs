namespace outfit;

/// <summary>
/// A villager's taste in clothes, as authored in <c>content/tastes</c>: points for each piece, or 0 if it isn't listed.
/// </summary>
public sealed class CostumePoint
{
    public required string name { get; init; }
    public required Dictionary<CostumeData, int> entry { get; init; } = [];

    public int GetPoints(CostumeData costume) => entry.GetValueOrDefault(costume);

    public override string ToString() => name;
}
