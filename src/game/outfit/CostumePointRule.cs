using core;
using rules;
using tovarine.util;

namespace outfit;

/// <summary>Compares the points that a villager's taste gives to the worn clothes with a value.</summary>
public sealed record CostumePointRule(CostumePoint costumePoint, IntComparison logic, int value) : Rule
{
    public override bool Evaluate() => IntOps.Compare(SystemLocator.CostumeSystem.GetPoints(costumePoint), logic, value);
}
