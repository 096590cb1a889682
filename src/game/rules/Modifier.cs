namespace rules;

/// <summary>An effect in content, such as the reward of a quest or a step of a cutscene.</summary>
public abstract record Modifier
{
    /// <summary>Applies the effect once.</summary>
    public abstract void Apply();
}
