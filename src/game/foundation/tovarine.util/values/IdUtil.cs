namespace tovarine.util;

public static class IdUtil
{
    /// <summary>The number without its sign. The smallest of all has no counterpart and stays as it is.</summary>
    public static int Abs(int id) => id < 0 ? unchecked(-id) : id;

    public static int NewId() => Guid.NewGuid().GetHashCode();
}
