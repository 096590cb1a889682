/*
 * Styles a text field from the theme. The placeholder copies the field's own style and replaces
 * just the colour, so its letters otherwise match the typed text.
 */
namespace userInterface;

/// <summary>A single-line text field.</summary>
public class InputField : TextField
{
    public InputField(UITheme theme, string placeholder = "") : base(theme.Style("field"))
    {
        Background = theme.Picture("field");
        FocusedBackground = theme.Picture("field-focus");
        Padding = theme.GetPadding("field");
        Placeholder = placeholder;
        PlaceholderStyle = Style with { Color = theme.Color("off") };
        CaretColor = theme.Color("caret");
    }
}
