/*
 * Supplies each online message as a new LocalizeString, built on every access by the private Of
 * from a number, the table name "Online" and the property's own name.
 */
using localization;

namespace online;

/// <summary>
/// Messages about the store of the saved games, the network and advertisements, and texts of the bug report. From
/// <c>content/text/Online.json</c>.
/// </summary>
internal static class OnlineTexts
{
    /// <summary>
    /// The name goes along through nameof, so renaming a property also changes what LocalizeString
    /// receives; number and name have to stay a matching pair.
    /// </summary>
    public static LocalizeString DamagedSavesMovedAside => Of(1, nameof(DamagedSavesMovedAside));
    public static LocalizeString DiskFull => Of(2, nameof(DiskFull));
    public static LocalizeString SaveFolderNotWritable => Of(3, nameof(SaveFolderNotWritable));
    public static LocalizeString WrongAddress => Of(4, nameof(WrongAddress));
    public static LocalizeString BackupRestored => Of(5, nameof(BackupRestored));
    public static LocalizeString NoAnswer => Of(6, nameof(NoAnswer));
    public static LocalizeString SavesInUse => Of(7, nameof(SavesInUse));

    /// <summary>
    /// Numbers jump between groups, from 7 to 11 and then to 21, so position in the list says
    /// nothing about the key.
    /// </summary>
    public static LocalizeString NoAds => Of(11, nameof(NoAds));

    public static LocalizeString Report => Of(21, nameof(Report));
    public static LocalizeString ReportTitle => Of(22, nameof(ReportTitle));
    public static LocalizeString ReportDescription => Of(23, nameof(ReportDescription));
    public static LocalizeString ReportPrivacy => Of(24, nameof(ReportPrivacy));
    public static LocalizeString ReportOffline => Of(25, nameof(ReportOffline));
    public static LocalizeString SendReport => Of(26, nameof(SendReport));
    public static LocalizeString ReportSent => Of(27, nameof(ReportSent));
    public static LocalizeString ReportSavedLocally => Of(28, nameof(ReportSavedLocally));
    public static LocalizeString ReportNotSent => Of(29, nameof(ReportNotSent));

    /// <summary>
    /// Fixes the table for all the properties: DiskFull, for example, becomes new(2, "Online",
    /// "DiskFull").
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Online", name);
}
