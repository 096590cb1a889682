namespace engine;

/// <summary>There is no display, or it cannot draw. The message is for the player.</summary>
public sealed class NoScreenException(string message, Exception? cause = null) : Exception(message, cause);
