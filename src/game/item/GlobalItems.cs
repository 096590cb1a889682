using core;

namespace item;

/// <summary>
/// Access to the recipes through <see cref="GLOBAL"/>, and to the inventory system through <see cref="SystemLocator"/>.
/// </summary>
public static class GlobalItems
{
    private static RecipeCollection s_cooking = [];
    private static RecipeCollection s_crafting = [];

    extension(GLOBAL)
    {
        public static RecipeCollection CookingRecipes { get => s_cooking; internal set => s_cooking = value; }
        public static RecipeCollection CraftingRecipes { get => s_crafting; internal set => s_crafting = value; }
    }

    extension(SystemLocator)
    {
        public static InventorySystem InventorySystem => SystemLocator.Get<InventorySystem>()!;
    }
}
