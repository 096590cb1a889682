/*
 * Supplies the text raised with the boot progress: SystemRegistry calls Random before it
 * initializes each system, and Random picks one of the listed messages.
 */
using localization;

namespace core;

/// <summary>Messages for the loading screen, from <c>content/text/Loading.json</c>.</summary>
public static class LoadingTips
{
    /// <summary>
    /// A new message must be listed here too, or Random can't pick it.
    /// </summary>
    private static readonly LocalizeString[] s_all = [Garden, Counter, Actors, Plants, Sleeper, Lines, House];

    public static LocalizeString Garden => Of(1, nameof(Garden));
    public static LocalizeString Counter => Of(2, nameof(Counter));
    public static LocalizeString Actors => Of(3, nameof(Actors));
    public static LocalizeString Plants => Of(4, nameof(Plants));
    public static LocalizeString Sleeper => Of(5, nameof(Sleeper));
    public static LocalizeString Lines => Of(6, nameof(Lines));
    public static LocalizeString House => Of(7, nameof(House));

    public static string Random() => Stage.Current.CosmeticRandom.Pick(s_all);

    /// <summary>
    /// Renaming a property also changes the name passed here, as nameof supplies it.
    /// </summary>
    private static LocalizeString Of(int key, string name) => new(key, "Loading", name);
}
