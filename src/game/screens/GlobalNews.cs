using core;

namespace screens;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalNews
{
    extension(SystemLocator)
    {
        public static MenuNotificationState NotificationState => SystemLocator.Get<MenuNotificationState>()!;
    }
}
