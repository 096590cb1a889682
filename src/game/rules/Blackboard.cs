namespace rules;

/// <summary>
/// What the stories remember, as far as it lasts equally long. There are three: one for a whole game, one for a stay in
/// a place and one for a day. Their files in <c>content/facts</c> list all facts that there can be; content that reads or
/// changes one holds a <see cref="FactValue"/>, and a save keeps them all in a <see cref="FactsRecord"/>.
/// </summary>
public sealed class Blackboard
{
    private readonly Dictionary<int, Fact> _byId = [];
    private readonly Dictionary<string, Fact> _byName = [];

    public required string Name { get; init; }

    /// <summary>In the order of the file. Saves know them by id, and by name when an id has changed.</summary>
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
            // Only now: who has named any of the others would read that there is no such fact.
            if (fault is not null) throw new FormatException(fault);
        }
    } = [];

    public Fact? this[int id] => _byId.GetValueOrDefault(id);
    public Fact? this[string name] => _byName.GetValueOrDefault(name);

    /// <summary>Sets all facts back to 0, and tells nobody.</summary>
    public void Reset()
    {
        foreach (Fact fact in Facts) fact.Clear();
    }
}
