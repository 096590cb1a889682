using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Result of a mini-game in large letters that pop up, such as "Dapat!" or "Matang!".</summary>
public sealed class ResultTitle : Element
{
    private const float Tilt = -4;
    private const double GrowSeconds = 0.25;

    // Distance from the middle of a line to its baseline, as a fraction of the font size.
    private const float BaselineOffset = 0.36f;

    private double? _startTime;

    /// <summary>Creates a title. Smaller letters are for a result that appears often.</summary>
    public ResultTitle(UITheme theme, string text, float centerX, float baselineY, bool isFailure = false, bool isSmall = false)
    {
        string styleName = (isSmall ? "smallWord" : "bigWord") + (isFailure ? "Bad" : "");
        TextStyle fillStyle = theme.Style(styleName);
        TextStyle outlineStyle = theme.Style("edgeOf" + char.ToUpperInvariant(styleName[0]) + styleName[1..]);
        X = centerX;
        Y = baselineY;
        Width = Height = 0;
        Anchor = Anchor.TopLeft;
        Angle = Tilt;
        IsTouchable = false;
        Children = [CreateLabel(outlineStyle), CreateLabel(fillStyle)];

        Label CreateLabel(TextStyle style) =>
            new(text, style) { Anchor = Anchor.Center, Wraps = false, Y = -BaselineOffset * fillStyle.Size };
    }

    protected override void PaintChildren(in DrawContext context)
    {
        _startTime ??= context.Now;
        float scale = Ease.OutBack((float)Math.Min((context.Now - _startTime.Value) / GrowSeconds, 1));
        if (scale > 0) base.PaintChildren(context.Scaled(scale, Vector2.Zero));
    }
}
