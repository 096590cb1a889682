namespace rules;

/// <summary>A condition in content, for example that it is Saturday or that the player is in the library.</summary>
public abstract record Rule
{
    /// <summary>Whether the condition holds now.</summary>
    public abstract bool Evaluate();
}
