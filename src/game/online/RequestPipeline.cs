namespace online;

/// <summary>What the data API is asked, member by member as it is sent. Those without a value are left out.</summary>
public sealed record RequestPipeline(string collection, string database)
{
    public string dataSource { get; init; } = Endpoints.Cluster;

    /// <summary>The texts that a document must hold under these names.</summary>
    public IReadOnlyDictionary<string, string>? filter { get; init; }

    /// <summary>The members to answer with (1) or to leave out (0).</summary>
    public IReadOnlyDictionary<string, int>? projection { get; init; }
    public IReadOnlyList<IReadOnlyDictionary<string, object?>>? pipeline { get; init; }
    public IReadOnlyList<IReadOnlyDictionary<string, object?>>? update { get; init; }
    public object? document { get; init; }
}
