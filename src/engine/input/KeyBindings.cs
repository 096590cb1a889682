namespace engine;

/// <summary>Keys with the same meaning on every screen. The key of a single button is its <see cref="Widget.Shortcut"/>.</summary>
public static class KeyBindings
{
    /// <summary>Interacts with whatever the player character stands next to.</summary>
    public const Key InteractKey = Key.E;

    /// <summary>
    /// Keys that confirm: they press the focused button, or else the main one, and advance text. <see cref="InteractKey"/> is one of
    /// them, because the player has often opened the screen with it.
    /// </summary>
    public static IReadOnlyList<Key> ConfirmKeys { get; } = [Key.Enter, Key.Space, InteractKey];
}
