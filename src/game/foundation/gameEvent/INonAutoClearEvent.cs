namespace gameEvent;

/// <summary>A kind of event whose listeners stay when a new game begins or another one is loaded.</summary>
public interface INonAutoClearEvent;
