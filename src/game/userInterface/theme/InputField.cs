namespace userInterface;

/// <summary>A single-line text field.</summary>
public class InputField : TextField
{
    public InputField(UITheme theme, string placeholder = "") : base(theme.Text("field"))
    {
        Look = theme.Picture("field");
        FocusedLook = theme.Picture("field-focus");
        Padding = theme.Inside("field");
        Placeholder = placeholder;
        PlaceholderStyle = Style with { Color = theme.Color("off") };
        CaretColor = theme.Color("caret");
    }
}
