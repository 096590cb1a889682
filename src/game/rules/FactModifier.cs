using tovarine.util;

namespace rules;

/// <summary>Changes the value of a fact.</summary>
public sealed record FactModifier(FactValue fact, IntOperation operation, int value) : Modifier
{
    /// <summary>Does nothing if the fact doesn't exist.</summary>
    public override void Apply()
    {
        if (fact.Get() is { } target) target.Encounter = IntOps.Apply(operation, target.Encounter, value);
    }
}
