using core;
using economy;
using item;
using rules;

namespace player;

/// <summary>She has trained to this level. What she wears does not help.</summary>
public sealed record StatRule(StatType stat, int level) : Rule
{
    public override bool Evaluate() => SystemLocator.StatSystem.GetLevel(stat).level >= level;
}

/// <summary>So many of a thing are hers, wherever they lie; or, as authors say it, she lacks them.</summary>
public sealed record ThingRule(ItemData thing, int count = 1, bool has = true) : Rule
{
    public override bool Evaluate() => SystemLocator.InventorySystem.Count(data => data == thing) >= count == has;
}

/// <summary>She has it with her; or, as authors say it, she carries none.</summary>
public sealed record CarriedRule(ItemData thing, bool isCarried = true) : Rule
{
    public override bool Evaluate() => SystemLocator.InventorySystem.Carries(thing) == isCarried;
}

/// <summary>She has the coins that it costs.</summary>
public sealed record PurseRule(ItemData thing) : Rule
{
    public override bool Evaluate() => SystemLocator.EconomySystem.CanAfford(thing);
}

/// <summary>Her hands have learnt so much. What she wears does not help.</summary>
public sealed record SkillRule(SkillType skill, int level) : Rule
{
    public override bool Evaluate() => SystemLocator.SkillSystem.GetLevel(skill).level >= level;
}
