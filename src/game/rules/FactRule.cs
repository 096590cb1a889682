using tovarine.util;

namespace rules;

/// <summary>Compares the value of a fact with a number. Doesn't hold if the fact doesn't exist.</summary>
public sealed record FactRule(FactValue fact, IntComparison logic, int value) : Rule
{
    public override bool Evaluate() => fact.Get() is { } target && IntOps.Compare(target.Encounter, logic, value);
}
