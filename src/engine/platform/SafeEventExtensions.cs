namespace engine;

/// <summary>Raises events so that an exception in one listener is logged, and the others are still called.</summary>
public static class SafeEventExtensions
{
    public static void RaiseSafely(this Action? listeners, Log log) =>
        InvokeEach(listeners, arguments: 0, static (listener, _) => listener(), log);

    public static void RaiseSafely<T>(this Action<T>? listeners, T news, Log log) =>
        InvokeEach(listeners, news, static (listener, news) => listener(news), log);

    public static void RaiseSafely<T, TMore>(this Action<T, TMore>? listeners, T news, TMore more, Log log) =>
        InvokeEach(listeners, (news, more), static (listener, news) => listener(news.news, news.more), log);

    /// <summary>Name of a listener in the log: its method and its owner.</summary>
    public static string NameOf(Delegate listener) => $"{listener.Method.Name} of {listener.Target ?? listener.Method.DeclaringType}";

    private static void InvokeEach<TListener, TNews>(TListener? listeners, TNews arguments, Action<TListener, TNews> invoke, Log log)
        where TListener : Delegate
    {
        foreach (TListener listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                invoke(listener, arguments);
            }
            catch (Exception error)
            {
                log.Exception(error, NameOf(listener));
            }
        }
    }
}
