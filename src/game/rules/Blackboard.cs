namespace rules;

/// <summary>
/// A set of facts with the same lifetime. There are three: for a whole game, for a stay in a place and for a day. The files in
/// <c>content/facts</c> declare all facts. Content refers to them by <see cref="FactValue"/>, and saves store them as a
/// <see cref="FactsRecord"/>.
/// </summary>
public sealed class Blackboard
{
    private readonly Dictionary<int, Fact> _byId = [];
    private readonly Dictionary<string, Fact> _byName = [];

    public required string Name { get; init; }

    /// <summary>All facts, in the order of the file. Saves refer to them by id, or by name if an id has changed.</summary>
    public required IReadOnlyList<Fact> Facts
    {
        get;
        init
        {
            field = value;
            string? fault = null;
            foreach (Fact fact in value)
            {
                if (!_byId.TryAdd(fact.ID, fact)) fault ??= $"two facts have the id {fact.ID}";
                if (!_byName.TryAdd(fact.Name, fact)) fault ??= $"two facts are called \"{fact.Name}\"";
            }
            // Thrown after the loop, so that all facts are registered. Otherwise every reference to them would be reported, too.
            if (fault is not null) throw new FormatException(fault);
        }
    } = [];

    public Fact? this[int id] => _byId.GetValueOrDefault(id);
    public Fact? this[string name] => _byName.GetValueOrDefault(name);

    /// <summary>Sets all facts to 0 without raising events.</summary>
    public void Reset()
    {
        foreach (Fact fact in Facts) fact.Clear();
    }
}
