namespace engine;

/// <summary>Raises an event so that each listener hears it, whatever the others do: one that fails is logged and stops alone.</summary>
public static class Telling
{
    public static void Tell(this Action? listeners, Log log) =>
        Each(listeners, news: 0, static (listener, _) => listener(), log);

    public static void Tell<T>(this Action<T>? listeners, T news, Log log) =>
        Each(listeners, news, static (listener, news) => listener(news), log);

    public static void Tell<T, TMore>(this Action<T, TMore>? listeners, T news, TMore more, Log log) =>
        Each(listeners, (news, more), static (listener, news) => listener(news.news, news.more), log);

    /// <summary>How a listener is called in the log: its method, and whose it is.</summary>
    public static string NameOf(Delegate listener) => $"{listener.Method.Name} of {listener.Target ?? listener.Method.DeclaringType}";

    private static void Each<TListener, TNews>(TListener? listeners, TNews news, Action<TListener, TNews> tell, Log log)
        where TListener : Delegate
    {
        foreach (TListener listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                tell(listener, news);
            }
            catch (Exception error)
            {
                log.Exception(error, NameOf(listener));
            }
        }
    }
}
