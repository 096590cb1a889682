namespace userInterface;

/// <summary>One answer that she may give.</summary>
public class Choice : UIButton
{
    public Choice(Kit kit, string text)
    {
        Look = kit.Look("choice");
        Padding = kit.Inside("choice");
        Align = Anchor.Left;
        Children = [new Label(text, kit.Text("answer"))];
    }

    /// <summary>What giving it costs.</summary>
    public PriceTag Price { init => Add(value).Anchor = Anchor.Right; }
}
