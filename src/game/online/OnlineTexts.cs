using localization;

namespace online;

/// <summary>
/// What she reads when the network, or what stands in for it, lets her down: the texts of <c>content/text/Online.json</c>,
/// by name.
/// </summary>
internal static class OnlineTexts
{
    public static LocalizeString SetAside => Of(1, nameof(SetAside));
    public static LocalizeString DiskFull => Of(2, nameof(DiskFull));
    public static LocalizeString OutOfReach => Of(3, nameof(OutOfReach));
    public static LocalizeString WrongAddress => Of(4, nameof(WrongAddress));
    public static LocalizeString CopyTaken => Of(5, nameof(CopyTaken));

    public static LocalizeString NoneToday => Of(11, nameof(NoneToday));

    private static LocalizeString Of(int key, string name) => new(key, "Online", name);
}
