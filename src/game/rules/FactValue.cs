namespace rules;

/// <summary>Reference to a fact in content, by blackboard and id. The name is only informative.</summary>
public readonly record struct FactValue(int id, string name, Blackboard? factory)
{
    /// <summary>The fact, or null if it doesn't exist.</summary>
    public Fact? Get() => factory?[id];

    /// <summary>Adds to the fact. Returns false if it doesn't exist.</summary>
    public bool Add(int n)
    {
        if (Get() is not { } fact) return false;
        fact.Encounter += n;
        return true;
    }

    /// <summary>Finds a fact by its name on any blackboard.</summary>
    public static FactValue Parse(string name, ContentNames names)
    {
        IReadOnlyList<Blackboard> boards = names.All<Blackboard>();
        return boards.FirstOrDefault(board => board[name] is not null) is { } factory
            ? new FactValue(factory[name]!.ID, name, factory)
            : throw new FormatException($"there is no fact \"{name}\"{Spelling.Hint(name, boards.SelectMany(NamesOn))}");

        static IEnumerable<string> NamesOn(Blackboard board) => board.Facts.Select(static fact => fact.Name);
    }

    public override string ToString() => factory is null ? "Null" : $"{factory.Name}/{name}";
}
