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

    public override string ToString() => factory is null ? "Null" : $"{factory.Name}/{name}";
}
