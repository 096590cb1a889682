using System.Collections;

namespace gameEvent;

/// <summary>
/// Event bus: parts of the game announce what happens, or request something, without depending on each other. The type of an
/// event implements <see cref="IEvent"/> or <see cref="IEnumeratorEvent"/>, and is listed in <c>flows/EventTypes.cs</c>. Events
/// without a type of their own are in <c>core/GameEvents.cs</c>.
/// </summary>
public static class EVENT
{
    private static readonly Dictionary<Type, Listeners> s_listeners = [];

    /// <summary>Resets the event bus: it then has these types of events, and no listeners.</summary>
    public static void Create(IEnumerable<Type> types)
    {
        s_listeners.Clear();
        foreach (Type type in types) s_listeners.Add(type, new Listeners());
    }

    public static void Register<T>(Action<T> listener) => ListenersOf<T>().Add(listener);
    public static void Register<T>(Action listener) => ListenersOf<T>().Add(listener);
    public static void Register<T>(Func<T, IEnumerator> listener) where T : IEnumeratorEvent => ListenersOf<T>().Add(listener);

    /// <summary>Not used by the game.</summary>
    public static void Register<T>(Func<IEnumerator> listener) where T : IEnumeratorEvent => ListenersOf<T>().Add(listener);

    public static void Remove<T>(Action<T> listener) => ListenersOf<T>().Remove(listener);
    public static void Remove<T>(Action listener) => ListenersOf<T>().Remove(listener);

    // Not used by the game.
    public static void Remove<T>(Func<T, IEnumerator> listener) where T : IEnumeratorEvent => ListenersOf<T>().Remove(listener);
    public static void Remove<T>(Func<IEnumerator> listener) where T : IEnumeratorEvent => ListenersOf<T>().Remove(listener);

    /// <summary>
    /// Calls all listeners. Listeners that are added or removed meanwhile take effect with the next event. If a listener fails, that
    /// is logged, and the others are still called.
    /// </summary>
    public static void Invoke<T>(T eventData) where T : IEvent
    {
        foreach (Delegate listener in ListenersOf<T>())
        {
            try
            {
                if (listener is Action<T> handler) handler(eventData);
                else ((Action)listener)();
            }
            catch (Exception error)
            {
                Stage.Current.Log.Exception(error, SafeEventExtensions.NameOf(listener));
            }
        }
    }

    public static void Invoke<T>() where T : struct, IEvent => Invoke(default(T));

    /// <summary>Coroutine that calls the listeners one after another, and waits until each has finished.</summary>
    public static IEnumerator YieldInvoke<T>(T eventData) where T : IEnumeratorEvent
    {
        foreach (Delegate listener in ListenersOf<T>()) yield return new TryCoroutine(RunListener(listener, eventData));
    }

    /// <summary>
    /// Removes all listeners of this type of event, even if it is an <see cref="INonAutoClearEvent"/>. Not used by the game.
    /// </summary>
    public static void Clear<T>() => ListenersOf<T>().Clear();

    /// <summary>
    /// Removes the listeners of one game before another begins: all but those of an <see cref="INonAutoClearEvent"/>.
    /// </summary>
    public static void ClearAll()
    {
        foreach ((Type type, Listeners listeners) in s_listeners)
        {
            if (!type.IsAssignableTo(typeof(INonAutoClearEvent))) listeners.Clear();
        }
    }

    private static IEnumerator RunListener<T>(Delegate listener, T eventData)
    {
        switch (listener)
        {
            case Func<T, IEnumerator> coroutine: yield return coroutine(eventData); break;
            case Func<IEnumerator> coroutine: yield return coroutine(); break;
            case Action<T> handler: handler(eventData); break;
            default: ((Action)listener)(); break;
        }
    }

    private static Listeners ListenersOf<T>() => s_listeners[typeof(T)];
}
