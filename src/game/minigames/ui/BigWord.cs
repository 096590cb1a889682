using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>How something ended, in large letters that jump at her: "Dapat!", "Matang!".</summary>
public sealed class BigWord : Element
{
    private const float Tilt = -4;
    private const double GrowSeconds = 0.25;

    // From the middle of a line to where its letters stand, in shares of their size.
    private const float Baseline = 0.36f;

    private double? _start;

    /// <param name="kit">What it is made from.</param>
    /// <param name="word">What she reads.</param>
    /// <param name="x">Its middle.</param>
    /// <param name="y">The line that it stands on.</param>
    /// <param name="isBad">Whether it is no good news.</param>
    /// <param name="isSmall">Whether it is only one of many, such as a hit.</param>
    public BigWord(Kit kit, string word, float x, float y, bool isBad = false, bool isSmall = false)
    {
        string style = (isSmall ? "smallWord" : "bigWord") + (isBad ? "Bad" : "");
        TextStyle letters = kit.Text(style), edge = kit.Text("edgeOf" + char.ToUpperInvariant(style[0]) + style[1..]);
        (X, Y) = (x, y);
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        Angle = Tilt;
        IsTouchable = false;
        Children = [.. new[] { edge, letters }.Select(each => new Label(word, each) { Anchor = Anchor.Middle, Wraps = false, Y = -Baseline * letters.Size })];
    }

    protected override void PaintChildren(in Brush brush)
    {
        _start ??= brush.Now;
        float scale = Ease.OutBack((float)Math.Min((brush.Now - _start.Value) / GrowSeconds, 1));
        if (scale > 0) base.PaintChildren(brush.Scaled(scale, Vector2.Zero));
    }
}
