namespace userInterface;

/// <summary>An answer that she cannot give yet, and what she needs for it: five hearts.</summary>
public class LockedChoice : Image
{
    private const float IconSize = 48;

    public LockedChoice(Kit kit, string text, string icon, int needed) : base(kit.Piece("choice-locked"))
    {
        TextStyle style = kit.Text("answer") with { Color = kit.Color("locked") };
        var need = new Row
        {
            Anchor = Anchor.Right,
            Align = Anchor.Middle,
            Spacing = 12,
            Children = [new Image(kit.Icon(icon)) { Width = IconSize, Height = IconSize }, new Label(Kit.Number(needed), style)],
        };
        Padding = kit.Inside("choice-locked");
        Align = Anchor.Left;
        Children = [new Label(text, style), need];
    }
}
