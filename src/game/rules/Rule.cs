namespace rules;

/// <summary>A condition that authors write into the content: it is Saturday, she is in the library.</summary>
public abstract record Rule
{
    /// <summary>Whether it holds now.</summary>
    public abstract bool Evaluate();
}
