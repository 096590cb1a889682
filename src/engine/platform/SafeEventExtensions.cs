namespace engine;

/// <summary>Raises events so that an exception in one listener is logged, and the others are still called.</summary>
public static class SafeEventExtensions
{
    public static void RaiseSafely(this Action? listeners, Log log) =>
        InvokeEach(listeners, log, arguments: default(object), static (listener, _) => listener());

    public static void RaiseSafely<T>(this Action<T>? listeners, T argument, Log log) =>
        InvokeEach(listeners, log, argument, static (listener, argument) => listener(argument));

    public static void RaiseSafely<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second, Log log) =>
        InvokeEach(listeners, log, (First: first, Second: second),
            static (listener, arguments) => listener(arguments.First, arguments.Second));

    /// <summary>Name of a listener in the log: its method and its owner.</summary>
    public static string NameOf(Delegate listener) => $"{listener.Method.Name} of {listener.Target ?? listener.Method.DeclaringType}";

    // The arguments are passed through, since a lambda that captures them would be allocated at each call.
    private static void InvokeEach<TListener, TArguments>(TListener? listeners, Log log, TArguments arguments,
        Action<TListener, TArguments> invoke) where TListener : Delegate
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
