/*
 * Creates a text on each access from a fixed key and the property's own name, so renaming a
 * property also changes the name passed on.
 */
using localization;

namespace player;

/// <summary>Texts on the ID card, from <c>content/text/Profile.json</c>.</summary>
internal static class ProfileTexts
{
    public static LocalizeString Card => Of(1, nameof(Card));
    public static LocalizeString Validity => Of(2, nameof(Validity));
    public static LocalizeString ValidityWithoutDebt => Of(4, nameof(ValidityWithoutDebt));
    public static LocalizeString Level => Of(3, nameof(Level));

    private static LocalizeString Of(int key, string name) => new(key, "Profile", name);
}
