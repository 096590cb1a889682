using core;
using rules;
using tovarine.util;

namespace outfit;

/// <summary>She is dressed to somebody's taste, or not: all that she wears has so many points.</summary>
public sealed record CostumePointRule(CostumePoint costumePoint, IntComparison logic, int value) : Rule
{
    public override bool Evaluate() => IntOps.Compare(SystemLocator.CostumeSystem.GetPoints(costumePoint), logic, value);
}
