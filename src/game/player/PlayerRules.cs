using core;
using rules;

namespace player;

/// <summary>She has trained to this level. What she wears does not help.</summary>
public sealed record StatRule(StatType stat, int level) : Rule
{
    public override bool Evaluate() => SystemLocator.StatSystem.GetLevel(stat).level >= level;
}

/// <summary>Her hands have learnt so much. What she wears does not help.</summary>
public sealed record SkillRule(SkillType skill, int level) : Rule
{
    public override bool Evaluate() => SystemLocator.SkillSystem.GetLevel(skill).level >= level;
}
