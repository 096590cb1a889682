using localization;

namespace save;

/// <summary>Texts about saving, from <c>content/text/Save.json</c>.</summary>
internal static class SaveTexts
{
    public static LocalizeString Unreadable => Of(1, nameof(Unreadable));
    public static LocalizeString NotSaved => Of(2, nameof(NotSaved));
    public static LocalizeString NoRoomForOriginal => Of(3, nameof(NoRoomForOriginal));
    public static LocalizeString Saved => Of(4, nameof(Saved));
    public static LocalizeString FolderLocked => Of(5, nameof(FolderLocked));
    public static LocalizeString Offline => Of(6, nameof(Offline));
    public static LocalizeString FolderTooDeep => Of(7, nameof(FolderTooDeep));
    public static LocalizeString LeftUnsaved => Of(8, nameof(LeftUnsaved));
    public static LocalizeString NeitherSavedNorAsleep => Of(9, nameof(NeitherSavedNorAsleep));

    private static LocalizeString Of(int key, string name) => new(key, "Save", name);
}
