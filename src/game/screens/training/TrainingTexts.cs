using localization;

namespace screens;

/// <summary>Texts that all trainings share, from <c>content/text/Training.json</c>.</summary>
internal static class TrainingTexts
{
    public static LocalizeString Training => Of(1, nameof(Training));
    public static LocalizeString Energy => Of(2, nameof(Energy));
    public static LocalizeString Time => Of(3, nameof(Time));
    public static LocalizeString ClothesHelp => Of(4, nameof(ClothesHelp));

    public static LocalizeString Regular => Of(5, nameof(Regular));
    public static LocalizeString Intensive => Of(6, nameof(Intensive));
    public static LocalizeString Advertisement => Of(8, nameof(Advertisement));
    public static LocalizeString Begin => Of(9, nameof(Begin));

    public static LocalizeString Library => Of(11, nameof(Library));
    public static LocalizeString Member => Of(12, nameof(Member));
    public static LocalizeString StampText => Of(13, nameof(StampText));
    public static LocalizeString CardBenefit => Of(14, nameof(CardBenefit));
    public static LocalizeString Join => Of(15, nameof(Join));

    private static LocalizeString Of(int key, string name) => new(key, "Training", name);
}
