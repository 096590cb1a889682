/*
 * Builds a new LocalizeString on each read of a property, from a number, the table name "Recipe"
 * and the property's own name. The numbers run from 1 to 13, and no two properties share one.
 */
using localization;

namespace minigame;

/// <summary>Texts of the recipe books, from <c>content/text/Recipe.json</c>.</summary>
internal static class RecipeTexts
{
    public static LocalizeString MothersRecipes => Of(1, nameof(MothersRecipes));
    public static LocalizeString MakeItYourself => Of(2, nameof(MakeItYourself));
    public static LocalizeString NoneYet => Of(3, nameof(NoneYet));

    public static LocalizeString OpensAt => Of(4, nameof(OpensAt));
    public static LocalizeString Stove => Of(5, nameof(Stove));
    public static LocalizeString Workbench => Of(6, nameof(Workbench));

    public static LocalizeString EnergyGain => Of(7, nameof(EnergyGain));
    public static LocalizeString Ingredients => Of(8, nameof(Ingredients));
    public static LocalizeString Cook => Of(9, nameof(Cook));
    public static LocalizeString Make => Of(10, nameof(Make));

    public static LocalizeString WhatToMake => Of(11, nameof(WhatToMake));
    public static LocalizeString PageOf => Of(12, nameof(PageOf));
    public static LocalizeString ChooseMaterials => Of(13, nameof(ChooseMaterials));

    /// <summary>
    /// Callers pass nameof, so renaming a property also changes the name given to LocalizeString,
    /// while its number stays the same.
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Recipe", name);
}
