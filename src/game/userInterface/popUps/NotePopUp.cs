namespace userInterface;

/// <summary>A pop-up with a text, buttons below it and a close button.</summary>
public abstract class NotePopUp : PopUpView
{
    private readonly Column _column;

    protected NotePopUp(UITheme theme, float width = 1008, float spacing = 40)
    {
        Words = new Label("", theme.Text("speech")) { Name = "words", TextAlign = TextAlign.Middle };
        CloseButton = new CloseButton(theme, Hide) { Name = "close" };
        _column = new Column { Width = Length.Fill, Spacing = spacing, Align = Anchor.Top, Children = [Words] };
        Window = new PopUpPaper(theme) { Width = width, Children = [_column, CloseButton] };
        Children = [theme.Shade(), Window];
    }

    protected Label Words { get; }
    protected CloseButton CloseButton { get; }

    protected void Offer(params ReadOnlySpan<Element> below)
    {
        foreach (Element element in below) _column.Add(element);
    }
}
