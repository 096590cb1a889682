using userInterface;

namespace save;

/// <summary>Shows her saved games, and where there is room for another.</summary>
public sealed class UserFileView(Kit kit) : NotePopUp(kit)
{
    /// <param name="onClick">Gets the place that she taps.</param>
    /// <param name="allowDelete">Changes nothing: a save is replaced, never thrown away.</param>
    /// <param name="canUserClose">Whether she can leave it without a choice.</param>
    public void Set(Action<UserFileType>? onClick, bool allowDelete, bool canUserClose) => Serve(() => { }, close: null);
}
