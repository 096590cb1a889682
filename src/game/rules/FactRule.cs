using tovarine.util;

namespace rules;

/// <summary>A story has written down such a number. Where there is no such fact, nothing holds.</summary>
public sealed record FactRule(FactValue fact, IntComparison logic, int value) : Rule
{
    public override bool Evaluate() => fact.Get() is { } known && IntOps.Compare(known.Encounter, logic, value);
}
