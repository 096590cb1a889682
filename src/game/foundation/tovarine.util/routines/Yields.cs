namespace tovarine.util;

/// <summary>Common waits for coroutines.</summary>
public static class Yields
{
    public static IWait OneSecond => Wait.Seconds(1);
    public static object EndOfFrame => Wait.EndOfFrame;

    /// <summary>Not used by the game.</summary>
    public static IWait HalfSecond => Wait.Seconds(0.5f);
}
