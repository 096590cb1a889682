namespace engine;

/// <summary>
/// The keys that mean the same wherever she is. What belongs to one button stands there, as its <see cref="Widget.Shortcut"/>.
/// </summary>
public static class Keys
{
    /// <summary>Does whatever there is to do where she stands.</summary>
    public const Key Act = Key.E;

    /// <summary>
    /// On a screen each does the same: it works the button that she has chosen, or else the main one, and goes on while she reads.
    /// She has opened many a screen with <see cref="Act"/>, and her hand is still there.
    /// </summary>
    public static IReadOnlyList<Key> GoOn { get; } = [Key.Enter, Key.Space, Act];
}
