using localization;

namespace screens;

/// <summary>Texts that all trainings share, from <c>content/text/Training.json</c>.</summary>
internal static class TrainingTexts
{
    public static LocalizeString Training => Of(1, nameof(Training));
    public static LocalizeString Energy => Of(2, nameof(Energy));
    public static LocalizeString Time => Of(3, nameof(Time));
    public static LocalizeString ClothesHelp => Of(4, nameof(ClothesHelp));

    public static LocalizeString Usual => Of(5, nameof(Usual));
    public static LocalizeString Intensive => Of(6, nameof(Intensive));
    public static LocalizeString Advertisement => Of(8, nameof(Advertisement));
    public static LocalizeString Begin => Of(9, nameof(Begin));

    public static LocalizeString Library => Of(11, nameof(Library));
    public static LocalizeString Member => Of(12, nameof(Member));
    public static LocalizeString Hush => Of(13, nameof(Hush));
    public static LocalizeString CardIsFor => Of(14, nameof(CardIsFor));
    public static LocalizeString Join => Of(15, nameof(Join));

    private static LocalizeString Of(int key, string name) => new(key, "Training", name);
}
