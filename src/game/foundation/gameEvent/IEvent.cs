namespace gameEvent;

/// <summary>Marks an event whose listeners are called at once, in the order in which they were added.</summary>
public interface IEvent;

/// <summary>Marks an event whose listeners can be coroutines. Each runs to its end before the next listener is called.</summary>
public interface IEnumeratorEvent;

/// <summary>Marks an event whose listeners are kept when a new game begins or another one is loaded.</summary>
public interface INonAutoClearEvent;
