namespace gameEvent;

/// <summary>A kind of event whose listeners may answer with a routine. Each runs to its end before the next one hears of it.</summary>
public interface IEnumeratorEvent;
