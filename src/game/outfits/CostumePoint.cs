namespace outfit;

/// <summary>Somebody's taste: how much he likes to see her in each piece. What does not stand there is all the same to him.</summary>
public sealed class CostumePoint
{
    public required string name { get; init; }
    public required Dictionary<CostumeData, int> entry { get; init; } = [];

    public int GetPoints(CostumeData costume) => entry.GetValueOrDefault(costume);

    public override string ToString() => name;
}
