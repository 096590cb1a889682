namespace userInterface;

/// <summary>The name of the place, on a board that hangs from the upper edge of the screen.</summary>
public class Sign : Image
{
    private readonly Label _name;

    public Sign(Kit kit, string name) : base(kit.Piece("sign"))
    {
        _name = new Label(name, kit.Text("button") with { Color = kit.Color("paper") });
        Anchor = Anchor.Top;
        Padding = kit.Inside("sign");
        Align = Anchor.Middle;
        Children = [_name];
    }

    public string Text { get => _name.Text; set => _name.Text = value; }
}
