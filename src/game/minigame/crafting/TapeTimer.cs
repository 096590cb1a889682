/*
 * Draws a tape whose length follows the remaining fraction of time, with the seconds on its case.
 * Show stores the length and moves the label, and Paint places tape and case from that same
 * length, so number and case stay together.
 */
using System.Numerics;
using userInterface;

namespace minigame;

/// <summary>Countdown in the shape of a measuring tape that rolls up.</summary>
internal sealed class TapeTimer : Element
{
    private const float CaseWidth = 148;

    // Where the tape begins, beside its end piece.
    private const float TapeX = 10;

    private readonly UIPicture _end;
    private readonly UIPicture _tape;
    private readonly UIPicture _case;
    private readonly Element _labelArea;
    private readonly Label _label;
    private float _tapeLength;
    /// <summary>
    /// Number now on the label. No remaining time from 0 up rounds to -1, so the first call of Show
    /// sets the text.
    /// </summary>
    private int _seconds = -1;

    public TapeTimer(UITheme theme, float width)
    {
        _end = GetPicture("tape-end");
        _tape = new UIPicture(GetPicture("tape").Picture, Edges.Symmetric(horizontal: 60, vertical: 0), RepeatsCenter: true);
        _case = GetPicture("tape-case");
        _label = new Label("", theme.Style("time") with { Size = 52 }) { Anchor = Anchor.Top, Y = 34, Wraps = false };
        Width = width;
        Height = CaseWidth;
        _labelArea = new Element { Width = 152, Height = CaseWidth, Children = [_label] };
        Children = [_labelArea];

        UIPicture GetPicture(string name) => theme.Stage.Pictures.Get($"minigames/crafting/{name}");
    }

    /// <param name="seconds">Remaining time.</param>
    /// <param name="remainingFraction">Remaining fraction of the whole time, from 0 to 1.</param>
    public void Show(float seconds, float remainingFraction)
    {
        // At fraction 1 the case touches the right edge: for a width of 700 the tape is 542 long,
        // and 10 + 542 + 148 = 700.
        _tapeLength = (Size.X - CaseWidth - TapeX) * remainingFraction;
        _labelArea.Shift = new Vector2(TapeX + _tapeLength, 0); // moves with the case
        // Rounded up, so 4.2 seconds show as 5, and 0 appears only when the time is over.
        int wholeSeconds = (int)MathF.Ceiling(seconds);
        if (wholeSeconds == _seconds) return;

        _seconds = wholeSeconds;
        _label.Text = $"{wholeSeconds}";
    }

    protected override void Paint(in DrawContext context)
    {
        // The tape is drawn first and 20 too long, so that the end piece and the case cover both
        // its ends.
        context.Draw(_tape, new Rect(TapeX, 66, _tapeLength + 20, 48));
        context.Draw(_end, new Rect(0, 48, 22, 70));
        context.Draw(_case, new Rect(TapeX + _tapeLength, 0, CaseWidth, CaseWidth));
    }
}
