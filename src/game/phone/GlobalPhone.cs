using core;

namespace phone;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalPhone
{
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
