namespace engine;

/// <summary>
/// The keys that mean the same wherever she is. What belongs to one button stands there, as its <see cref="Widget.Shortcut"/>.
/// </summary>
public static class Keys
{
    /// <summary>Does whatever there is to do where she stands.</summary>
    public const Key Act = Key.E;

    /// <summary>Each goes on while she reads: she has begun many a talk with <see cref="Act"/>, and her hand is still there.</summary>
    public static IReadOnlyList<Key> GoOn { get; } = [Key.Space, Key.Enter, Act];
}
