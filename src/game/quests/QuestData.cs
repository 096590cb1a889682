namespace quest;

/// <summary>Something that somebody asks of her, as authors wrote it down.</summary>
public sealed class QuestData
{
    public required string name { get; init; }
    public required int id { get; init; }

    /// <summary>It is asked once in a life.</summary>
    public bool isUnique { get; init; }

    /// <summary>She has done it. Only one that is asked once is ever done for good.</summary>
    public bool isComplete { get; internal set; }

    public override string ToString() => name;
}
