namespace rules;

/// <summary>How content refers to a fact: the blackboard and the id. The name is for whoever reads the file.</summary>
public readonly record struct FactValue(int id, string name, Blackboard? factory)
{
    /// <summary>Null when there is no such fact.</summary>
    public Fact? Get() => factory?[id];

    /// <summary>False when there is no such fact.</summary>
    public bool Add(int n)
    {
        if (Get() is not { } fact) return false;
        fact.Encounter += n;
        return true;
    }

    /// <summary>Finds it by its name alone, on whichever blackboard it stands.</summary>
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
