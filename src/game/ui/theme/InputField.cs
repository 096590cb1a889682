/*
 * Dresses a TextField in the kit's field pieces and colours, with a look of its own for focus.
 */
namespace userInterface;

/// <summary>A single-line text field.</summary>
public class InputField : TextField
{
    public InputField(Kit kit, string placeholder = "") : base(kit.Text("field"))
    {
        Look = kit.Piece("field");
        FocusedLook = kit.Piece("field-focus");
        Padding = kit.Inside("field");
        Placeholder = placeholder;
        // Copied from the text style, so only the colour differs.
        PlaceholderStyle = Style with { Color = kit.Color("off") };
        CaretColor = kit.Color("caret");
    }
}
