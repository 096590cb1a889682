using core;
using economy;
using item;
using rules;

namespace player;

/// <summary>Adds or subtracts coins, without checking that the player has enough.</summary>
public sealed record CurrencyModifier(int coin) : Modifier
{
    public override void Apply() => SystemLocator.EconomySystem.AddCurrency(Currency.Money, coin);
}

/// <summary>Takes coins from the player, at most as many as there are.</summary>
public sealed record Contribution(int maxCoins) : Modifier
{
    public override void Apply()
    {
        EconomySystem economy = SystemLocator.EconomySystem;
        economy.AddCurrency(Currency.Money, -Math.Clamp(economy.GetCurrency(Currency.Money), 0, maxCoins));
    }
}

/// <summary>Gives the player one or more of an item.</summary>
public sealed record ItemModifier(ItemSearcher item, MinMaxInt value) : Modifier
{
    public override void Apply()
    {
        if (item.Get() is { } itemData) SystemLocator.InventorySystem.AddGift(itemData, value.Get());
    }
}

/// <summary>Adds experience to a skill.</summary>
public sealed record SkillModifier(SkillType skill, MinMaxInt value) : Modifier
{
    public override void Apply() => SystemLocator.SkillSystem.AddExp(skill, value.Get());
}

/// <summary>Adds experience to a stat, or subtracts it.</summary>
public sealed record StatModifier(StatType stat, MinMaxInt value) : Modifier
{
    public override void Apply() => SystemLocator.StatSystem.AddStat(stat, value.Get());
}

/// <summary>Teaches the player a recipe.</summary>
public sealed record RecipeModifier(Recipe recipe) : Modifier
{
    public override void Apply() => SystemLocator.InventorySystem.AddRecipe(recipe);
}
