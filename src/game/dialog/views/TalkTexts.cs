/*
 * Supplies the dialogue's translatable texts, each built anew on access from a number, the table
 * "Talk" and the property's own name.
 */
using localization;

namespace dialog;

/// <summary>Texts of locked answers and of villagers who have no time, from <c>content/text/Talk.json</c>.</summary>
internal static class TalkTexts
{
    public static LocalizeString CoinsMissing => Of(1, nameof(CoinsMissing));
    public static LocalizeString LevelMissing => Of(2, nameof(LevelMissing));
    public static LocalizeString TicketsMissing => Of(3, nameof(TicketsMissing));
    public static LocalizeString UseTicket => Of(4, nameof(UseTicket));
    public static LocalizeString InAHurry => Of(5, nameof(InAHurry));
    public static LocalizeString LooksUp => Of(6, nameof(LooksUp));
    public static LocalizeString Give => Of(7, nameof(Give));

    /// <summary>
    /// The name comes from nameof, so renaming a property also changes what LocalizeString
    /// receives.
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Talk", name);
}
