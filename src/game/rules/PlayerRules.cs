using core;
using environment;
using outfit;
using player;

namespace rules;

/// <summary>She is in this place.</summary>
public sealed record PlaceRule(SceneData scene) : Rule
{
    public override bool Evaluate() => GLOBAL.CurrentScene == scene;
}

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

/// <summary>She is dressed to somebody's taste: all that she wears has at least so many points.</summary>
public sealed record CostumePointRule(CostumePoint costumePoint, int value) : Rule
{
    public override bool Evaluate() => SystemLocator.CostumeSystem.GetPoints(costumePoint) >= value;
}
