using localization;

namespace core;

/// <summary>
/// Names of the parts of a saved game, for telling the player which of them couldn't be loaded. From <c>content/text/LeftOut.json</c>.
/// </summary>
internal static class LeftOutTexts
{
    public static LocalizeString Others => Of(1, nameof(Others));
    public static LocalizeString Story => Of(2, nameof(Story));
    public static LocalizeString Stats => Of(3, nameof(Stats));
    public static LocalizeString Skills => Of(4, nameof(Skills));
    public static LocalizeString Purse => Of(5, nameof(Purse));
    public static LocalizeString Wardrobe => Of(6, nameof(Wardrobe));
    public static LocalizeString Things => Of(7, nameof(Things));
    public static LocalizeString People => Of(8, nameof(People));
    public static LocalizeString Places => Of(9, nameof(Places));
    public static LocalizeString Relations => Of(10, nameof(Relations));
    public static LocalizeString Chats => Of(11, nameof(Chats));
    public static LocalizeString Presents => Of(12, nameof(Presents));

    private static LocalizeString Of(int key, string name) => new(key, "LeftOut", name);
}
