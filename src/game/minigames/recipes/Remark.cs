using userInterface;

namespace minigame;

/// <summary>What everybody says about a thing that she has made, written under it.</summary>
internal sealed class Remark : Label
{
    private const float WidestLine = 1100;

    public Remark(Kit kit, string words, float middle) : base(words, kit.Text("floating"))
    {
        (X, Y, Width) = (middle - WidestLine / 2, 950, WidestLine);
        TextAlign = TextAlign.Middle;
    }
}
