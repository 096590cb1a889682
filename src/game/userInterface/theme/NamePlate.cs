namespace userInterface;

/// <summary>Shows the speaker's name on the edge of the speech box, or a short title on the edge of a window.</summary>
public class NamePlate : Image
{
    private readonly Label _name;

    public NamePlate(UITheme theme, string name, bool isPlayer = false) : base(theme.Picture(isPlayer ? "name-plate-player" : "name-plate"))
    {
        _name = new Label(name, theme.Style("plate")) { IsLiteral = isPlayer }; // the player may have typed a tag
        Padding = theme.GetPadding("name-plate");
        Align = Anchor.Center;
        Children = [_name];
    }

    public string Text { get => _name.Text; set => _name.Text = value; }
    public TextStyle Style { get => _name.Style; set => _name.Style = value; }
}
