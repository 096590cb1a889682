using localization;

namespace minigame;

/// <summary>Texts of the recipe books, from <c>content/text/Recipe.json</c>.</summary>
internal static class RecipeTexts
{
    public static LocalizeString ResepIbu => Of(1, nameof(ResepIbu));
    public static LocalizeString RakitSendiri => Of(2, nameof(RakitSendiri));
    public static LocalizeString NoneYet => Of(3, nameof(NoneYet));

    public static LocalizeString OpensAt => Of(4, nameof(OpensAt));
    public static LocalizeString Kompor => Of(5, nameof(Kompor));
    public static LocalizeString MejaKerajinan => Of(6, nameof(MejaKerajinan));

    public static LocalizeString Tenaga => Of(7, nameof(Tenaga));
    public static LocalizeString Bahan => Of(8, nameof(Bahan));
    public static LocalizeString Masak => Of(9, nameof(Masak));
    public static LocalizeString Rakit => Of(10, nameof(Rakit));

    public static LocalizeString WhatToMake => Of(11, nameof(WhatToMake));
    public static LocalizeString PageOf => Of(12, nameof(PageOf));
    public static LocalizeString ChooseMaterials => Of(13, nameof(ChooseMaterials));

    private static LocalizeString Of(int key, string name) => new(key, "Recipe", name);
}
