namespace rules;

/// <summary>An effect that authors write into the content: a reward of a quest, a step of a scene.</summary>
public abstract record Modifier
{
    /// <summary>Does it, once.</summary>
    public abstract void Apply();
}
