/*
 * Builds the window shared by the pop-ups with a message: a column that starts with the message
 * and grows by what subclasses add in their constructors.
 */
namespace userInterface;

/// <summary>A pop-up with a text, buttons below it and a close button.</summary>
public abstract class NotePopUp : PopUpView
{
    private readonly Column _column;

    protected NotePopUp(UITheme theme, float width = 1008, float spacing = 40)
    {
        MessageLabel = new Label("", theme.Style("speech")) { Name = "message", TextAlign = TextAlign.Center };
        CloseButton = new CloseButton(theme, Hide) { Name = "close" };
        _column = new Column { Width = Length.Fill, Spacing = spacing, Align = Anchor.Top, Children = [MessageLabel] };
        // A window that isn't null also makes WaitsForAnswer true while the pop-up is open.
        Window = new PopUpWindow(theme) { Width = width, Children = [_column, CloseButton] };
        Children = [theme.CreateBackdrop(), Window];
    }

    protected Label MessageLabel { get; }
    protected CloseButton CloseButton { get; }

    /// <summary>
    /// Appends in the given order: PopUpInputTextField passes its field, then OK, so OK comes last.
    /// </summary>
    protected void AddBelowMessage(params ReadOnlySpan<Element> elements)
    {
        foreach (Element element in elements) _column.Add(element);
    }
}
