using core;
using economy;
using item;
using rules;

namespace player;

/// <summary>Whether a stat has reached this level by training. Clothes don't count.</summary>
public sealed record StatRule(StatType stat, int level) : Rule
{
    public override bool Evaluate() => SystemLocator.StatSystem.GetLevel(stat).level >= level;
}

/// <summary>
/// Whether the player owns at least so many of an item, in the bag or in any storage. Negated if <paramref name="has"/> is false.
/// </summary>
public sealed record OwnsItemRule(ItemData itemData, int count = 1, bool has = true) : Rule
{
    public override bool Evaluate() => SystemLocator.InventorySystem.Count(data => data == itemData) >= count == has;
}

/// <summary>Whether the player carries an item. Negated if <paramref name="isCarried"/> is false.</summary>
public sealed record CarriedRule(ItemData itemData, bool isCarried = true) : Rule
{
    public override bool Evaluate() => SystemLocator.InventorySystem.Carries(itemData) == isCarried;
}

/// <summary>Whether the player can afford an item.</summary>
public sealed record CanAffordRule(ItemData itemData) : Rule
{
    public override bool Evaluate() => SystemLocator.EconomySystem.CanAfford(itemData);
}

/// <summary>Whether a skill has reached this level by practice. Clothes don't count.</summary>
public sealed record SkillRule(SkillType skill, int level) : Rule
{
    public override bool Evaluate() => SystemLocator.SkillSystem.GetLevel(skill).level >= level;
}
