using localization;

namespace environment;

/// <summary>What she can do at home: the texts of <c>content/text/Home.json</c>, by name.</summary>
internal static class HomeTexts
{
    public static LocalizeString Tidur => Of(1, nameof(Tidur));
    public static LocalizeString Simpan => Of(2, nameof(Simpan));
    public static LocalizeString SimpanTidur => Of(3, nameof(SimpanTidur));

    private static LocalizeString Of(int key, string name) => new(key, "Home", name);
}
