namespace tovarine.util;

/// <summary>Numbers as ids.</summary>
public static class IdUtil
{
    /// <summary>Returns the absolute value. <see cref="int.MinValue"/>, which has none, stays as it is. Not used by the game.</summary>
    public static int Abs(int id) => id < 0 ? unchecked(-id) : id;

    /// <summary>Returns a random id, which can be negative.</summary>
    public static int NewId() => Guid.NewGuid().GetHashCode();
}
