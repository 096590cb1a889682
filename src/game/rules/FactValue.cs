namespace rules;

/// <summary>Reference to a <see cref="Fact"/>, for example in a condition of the content. It doesn't hold the fact's value.</summary>
/// <param name="id">Id of the fact on its blackboard.</param>
/// <param name="name">Name of the fact, only for messages.</param>
/// <param name="factory">The blackboard that holds the fact, or null if there is none.</param>
public readonly record struct FactValue(int id, string name, Blackboard? factory)
{
    /// <summary>The fact, or null if it doesn't exist.</summary>
    public Fact? Get() => factory?[id];

    /// <summary>Adds to the fact's value. Returns false if the fact doesn't exist.</summary>
    public bool Add(int amount)
    {
        if (Get() is not { } fact) return false;

        fact.Encounter += amount;
        return true;
    }

    /// <summary>Finds a fact by its name on any blackboard.</summary>
    public static FactValue Parse(string name, ContentNames names)
    {
        IReadOnlyList<Blackboard> boards = names.All<Blackboard>();
        return boards.FirstOrDefault(board => board[name] is not null) is { } owner
            ? new FactValue(owner[name]!.ID, name, owner)
            : throw new FormatException($"there is no fact \"{name}\"{Spelling.Hint(name, boards.SelectMany(NamesOn))}");

        static IEnumerable<string> NamesOn(Blackboard board) => board.Facts.Select(static fact => fact.Name);
    }

    public override string ToString() => factory is null ? "Null" : $"{factory.Name}/{name}";
}
