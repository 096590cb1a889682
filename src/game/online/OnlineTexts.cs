using localization;

namespace online;

/// <summary>Messages about the network and local storage, from <c>content/text/Online.json</c>.</summary>
internal static class OnlineTexts
{
    public static LocalizeString SetAside => Of(1, nameof(SetAside));
    public static LocalizeString DiskFull => Of(2, nameof(DiskFull));
    public static LocalizeString OutOfReach => Of(3, nameof(OutOfReach));
    public static LocalizeString WrongAddress => Of(4, nameof(WrongAddress));
    public static LocalizeString CopyTaken => Of(5, nameof(CopyTaken));
    public static LocalizeString NoAnswer => Of(6, nameof(NoAnswer));
    public static LocalizeString InUse => Of(7, nameof(InUse));

    public static LocalizeString NoneToday => Of(11, nameof(NoneToday));

    public static LocalizeString Report => Of(21, nameof(Report));
    public static LocalizeString ReportTitle => Of(22, nameof(ReportTitle));
    public static LocalizeString ReportDescription => Of(23, nameof(ReportDescription));
    public static LocalizeString ReportGoesAlong => Of(24, nameof(ReportGoesAlong));
    public static LocalizeString ReportOffline => Of(25, nameof(ReportOffline));
    public static LocalizeString SendReport => Of(26, nameof(SendReport));
    public static LocalizeString ReportSent => Of(27, nameof(ReportSent));
    public static LocalizeString ReportKept => Of(28, nameof(ReportKept));
    public static LocalizeString ReportNotSent => Of(29, nameof(ReportNotSent));

    private static LocalizeString Of(int key, string name) => new(key, "Online", name);
}
