/*
 * Adds the phone's prices and notification state as static properties to GLOBAL and SystemLocator.
 */
using core;

namespace phone;

/// <summary>Static access to the phone's prices and notifications.</summary>
public static class GlobalPhone
{
    /// <summary>
    /// Null until the setter has run, so assign it before any read.
    /// </summary>
    private static PhonePrices s_prices = null!;

    extension(GLOBAL)
    {
        internal static PhonePrices PhonePrices { get => s_prices; set => s_prices = value; }
    }

    extension(SystemLocator)
    {
        public static MenuNotificationState NotificationState => SystemLocator.Get<MenuNotificationState>()!;
    }
}
