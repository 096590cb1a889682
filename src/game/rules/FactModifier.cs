using tovarine.util;

namespace rules;

/// <summary>Changes a fact, as a story goes on.</summary>
public sealed record FactModifier(FactValue fact, IntOperation operation, int value) : Modifier
{
    /// <summary>Where there is no such fact, nothing happens.</summary>
    public override void Apply()
    {
        if (fact.Get() is { } changed) changed.Encounter = IntOps.Apply(operation, changed.Encounter, value);
    }
}
