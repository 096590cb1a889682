using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Result of a mini-game in large letters that pop up, such as "Dapat!" or "Matang!".</summary>
public sealed class ResultTitle : Element
{
    private const float Tilt = -4;
    private const double GrowSeconds = 0.25;

    // Distance from the middle of a line to its baseline, as a fraction of the font size.
    private const float Baseline = 0.36f;

    private double? _start;

    /// <param name="theme">The UI theme.</param>
    /// <param name="word">The text.</param>
    /// <param name="x">Horizontal center.</param>
    /// <param name="y">Baseline.</param>
    /// <param name="isBad">Whether it announces a failure.</param>
    /// <param name="isSmall">Whether to use the smaller letters, for a result that appears often.</param>
    public ResultTitle(UITheme theme, string word, float x, float y, bool isBad = false, bool isSmall = false)
    {
        string name = (isSmall ? "smallWord" : "bigWord") + (isBad ? "Bad" : "");
        TextStyle letters = theme.Text(name), edge = theme.Text("edgeOf" + char.ToUpperInvariant(name[0]) + name[1..]);
        (X, Y) = (x, y);
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        Angle = Tilt;
        IsTouchable = false;
        Label Written(TextStyle style) => new(word, style) { Anchor = Anchor.Middle, Wraps = false, Y = -Baseline * letters.Size };
        Children = [Written(edge), Written(letters)];
    }

    protected override void PaintChildren(in DrawContext context)
    {
        _start ??= context.Now;
        float scale = Ease.OutBack((float)Math.Min((context.Now - _start.Value) / GrowSeconds, 1));
        if (scale > 0) base.PaintChildren(context.Scaled(scale, Vector2.Zero));
    }
}
