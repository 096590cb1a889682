using System.Collections;

namespace gameEvent;

/// <summary>
/// Tells the parts of the game what happens, or asks them for something, without either side knowing the other.
/// A kind of event is a small type marked <see cref="IEvent"/> or <see cref="IEnumeratorEvent"/>;
/// the game lists them all where it is put together. News that need no type of their own stand in <c>systems/GameEvents.cs</c>.
/// </summary>
public static class EVENT
{
    private static readonly Dictionary<Type, Listeners> _listeners = [];

    /// <summary>Begins anew, with these kinds of events and nobody who listens.</summary>
    public static void Create(IEnumerable<Type> types)
    {
        _listeners.Clear();
        foreach (Type type in types) _listeners.Add(type, new Listeners());
    }

    public static void Register<T>(Action<T> listener) => Of<T>().Add(listener);
    public static void Register<T>(Action listener) => Of<T>().Add(listener);
    public static void Register<T>(Func<T, IEnumerator> listener) where T : IEnumeratorEvent => Of<T>().Add(listener);
    public static void Register<T>(Func<IEnumerator> listener) where T : IEnumeratorEvent => Of<T>().Add(listener);

    public static void Remove<T>(Action<T> listener) => Of<T>().Remove(listener);
    public static void Remove<T>(Action listener) => Of<T>().Remove(listener);
    public static void Remove<T>(Func<T, IEnumerator> listener) where T : IEnumeratorEvent => Of<T>().Remove(listener);
    public static void Remove<T>(Func<IEnumerator> listener) where T : IEnumeratorEvent => Of<T>().Remove(listener);

    /// <summary>
    /// Tells all who listen now. Who comes or goes meanwhile does so from the next event on; who fails is logged,
    /// and the others still hear of it.
    /// </summary>
    public static void Invoke<T>(T happening) where T : IEvent
    {
        foreach (Delegate listener in Of<T>())
        {
            try
            {
                if (listener is Action<T> hears) hears(happening);
                else ((Action)listener)();
            }
            catch (Exception error)
            {
                Stage.Current.Log.Exception(error, Telling.NameOf(listener));
            }
        }
    }

    public static void Invoke<T>() where T : struct, IEvent => Invoke(default(T));

    /// <summary>A routine that tells one listener after the other and waits until each has done what it wants to do.</summary>
    public static IEnumerator YieldInvoke<T>(T happening) where T : IEnumeratorEvent
    {
        foreach (Delegate listener in Of<T>()) yield return new Attempt(Play(listener, happening));
    }

    /// <summary>Drops all who listen to this kind of event, also to one marked <see cref="INonAutoClearEvent"/>.</summary>
    public static void Clear<T>() => Of<T>().Clear();

    /// <summary>Drops all who listen for the sake of one game, before another one begins.</summary>
    public static void ClearAll()
    {
        foreach ((Type type, Listeners listeners) in _listeners)
        {
            if (!type.IsAssignableTo(typeof(INonAutoClearEvent))) listeners.Clear();
        }
    }

    private static IEnumerator Play<T>(Delegate listener, T happening)
    {
        switch (listener)
        {
            case Func<T, IEnumerator> plays: yield return plays(happening); break;
            case Func<IEnumerator> plays: yield return plays(); break;
            case Action<T> hears: hears(happening); break;
            default: ((Action)listener)(); break;
        }
    }

    private static Listeners Of<T>() => _listeners[typeof(T)];
}
