/*
 * Gives code a named property for each text about the course of the game, so that callers need no
 * numbers. Each property passes its fixed number and its own name to Of, which builds the
 * LocalizeString anew on every access.
 */
using localization;

namespace core;

/// <summary>Texts about the course of the game, from <c>content/text/App.json</c>.</summary>
internal static class AppTexts
{
    public static LocalizeString Trouble => Of(1, nameof(Trouble));
    public static LocalizeString BroughtHome => Of(2, nameof(BroughtHome));

    public static LocalizeString ClosingTime => Of(3, nameof(ClosingTime));
    public static LocalizeString ClosedToday => Of(4, nameof(ClosedToday));
    public static LocalizeString FellAsleep => Of(5, nameof(FellAsleep));
    public static LocalizeString OpeningHours => Of(6, nameof(OpeningHours));

    public static LocalizeString ClosedForNow => Of(7, nameof(ClosedForNow));
    public static LocalizeString FellAsleepAtHome => Of(8, nameof(FellAsleepAtHome));

    /// <summary>
    /// The numbers skip 9 and 10 here, and 16 to 20 further down, so a key can't be worked out from
    /// a property's position.
    /// </summary>
    public static LocalizeString NameIt => Of(11, nameof(NameIt));
    public static LocalizeString WillBeReplaced => Of(12, nameof(WillBeReplaced));
    public static LocalizeString SureToReplace => Of(13, nameof(SureToReplace));
    public static LocalizeString NotNow => Of(14, nameof(NotNow));
    public static LocalizeString NameTheMorning => Of(15, nameof(NameTheMorning));

    public static LocalizeString CannotOpen => Of(21, nameof(CannotOpen));
    public static LocalizeString WhatIsYourName => Of(22, nameof(WhatIsYourName));
    public static LocalizeString SomethingIsMissing => Of(23, nameof(SomethingIsMissing));

    /// <summary>
    /// Trouble, for example, becomes key 1, "App" and "Trouble". Because of nameof, renaming a
    /// property also changes the name passed here, while its number stays.
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "App", name);
}
