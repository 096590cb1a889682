/*
 * Supplies the messages of the saving code, each property building its LocalizeString through Of
 * on every access, from a fixed number and its own name.
 */
using localization;

namespace save;

/// <summary>Texts about saving, from <c>content/text/Save.json</c>.</summary>
internal static class SaveTexts
{
    public static LocalizeString SavesUnreadable => Of(1, nameof(SavesUnreadable));
    /// <summary>
    /// Used when an update ran but matched no document.
    /// </summary>
    public static LocalizeString NotSaved => Of(2, nameof(NotSaved));
    public static LocalizeString BackupFailed => Of(3, nameof(BackupFailed));
    public static LocalizeString Saved => Of(4, nameof(Saved));
    public static LocalizeString FolderNotWritable => Of(5, nameof(FolderNotWritable));
    public static LocalizeString Offline => Of(6, nameof(Offline));
    public static LocalizeString FolderPathTooLong => Of(7, nameof(FolderPathTooLong));
    public static LocalizeString SavingCanceled => Of(8, nameof(SavingCanceled));
    public static LocalizeString SavingAndSleepCanceled => Of(9, nameof(SavingAndSleepCanceled));

    /// <summary>
    /// Since name comes from nameof, renaming a property changes it too: NotSaved passes 2, "Save",
    /// "NotSaved".
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Save", name);
}
