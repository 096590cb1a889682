namespace gameEvent;

/// <summary>A kind of event whose listeners hear it at once, in the order in which they came.</summary>
public interface IEvent;
