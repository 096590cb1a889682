using tovarine.util;

namespace rules;

/// <summary>Changes a fact, as a story goes on.</summary>
public readonly record struct FactModifier(FactValue fact, IntOperation operation, int value)
{
    /// <summary>Where there is no such fact, nothing happens.</summary>
    public void Apply()
    {
        if (fact.Get() is { } changed) changed.Encounter = IntOps.Apply(operation, changed.Encounter, value);
    }
}
