namespace gameEvent;

/// <summary>A kind of event whose listeners hear it at once, in the order in which they came.</summary>
public interface IEvent;

/// <summary>A kind of event whose listeners may answer with a routine. Each runs to its end before the next one hears of it.</summary>
public interface IEnumeratorEvent;

/// <summary>A kind of event whose listeners stay when a new game begins or another one is loaded.</summary>
public interface INonAutoClearEvent;
