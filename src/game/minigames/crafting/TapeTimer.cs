/*
 * Draws a countdown as a tape whose case slides left as the share falls: Show keeps the length in
 * the shift of the label's holder, and Paint reads it back, so case and number move together.
 */
using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Countdown in the shape of a measuring tape that rolls up.</summary>
internal sealed class Tape : Element
{
    private const float CaseWidth = 148;

    private readonly Piece _end;
    private readonly Piece _tape;
    private readonly Piece _case;
    private readonly Label _label;
    /// <summary>
    /// Below any real count, so that the first call writes its number, even 0.
    /// </summary>
    private int _seconds = -1;

    public Tape(Kit kit, float width)
    {
        Piece Part(string name) => kit.Stage.Pictures.Get("minigames/crafting/" + name);
        _end = Part("tape-end");
        _tape = new Piece(Part("tape").Picture, Edges.Of(sides: 60, ends: 0), RepeatsMiddle: true);
        _case = Part("tape-case");
        _label = new Label("", kit.Text("time") with { Size = 52 }) { Anchor = Anchor.Top, Y = 34, Wraps = false };
        (Width, Height) = (width, CaseWidth);
        Children = [new Element { Width = 152, Height = CaseWidth, Children = [_label] }];
    }

    /// <param name="seconds">Remaining time.</param>
    /// <param name="share">Remaining share of the whole time, from 0 to 1.</param>
    public void Show(float seconds, float share)
    {
        Children[0].Shift = new Vector2(10 + LengthAt(share), 0);
        // Rounded up: 0.2 seconds still read 1.
        int whole = (int)MathF.Ceiling(seconds);
        if (whole == _seconds) return;

        _seconds = whole;
        _label.Text = $"{whole}";
    }

    protected override void Paint(in Brush brush)
    {
        float length = Children[0].Shift.X - 10;
        // Reaches 20 under the case, which is drawn later and hides its end.
        brush.Draw(_tape, new Rect(10, 66, length + 20, 48));
        brush.Draw(_end, new Rect(0, 48, 22, 70));
        brush.Draw(_case, new Rect(10 + length, 0, CaseWidth, CaseWidth));
    }

    /// <summary>
    /// At width 700 a full share gives 542, so the case ends at 10 + 542 + 148 = 700.
    /// </summary>
    private float LengthAt(float share) => (Size.X - CaseWidth - 10) * share;
}
