using core;
using rules;

namespace outfit;

/// <summary>She is dressed to somebody's taste: all that she wears has at least so many points.</summary>
public sealed record CostumePointRule(CostumePoint costumePoint, int value) : Rule
{
    public override bool Evaluate() => SystemLocator.CostumeSystem.GetPoints(costumePoint) >= value;
}
