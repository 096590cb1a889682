using System.Runtime.InteropServices;

namespace engine;

/// <summary>A line with the characters from First up to, but not including, End. X is its start.</summary>
internal readonly record struct TextLine(int First, int End, float Width, float X = 0);

/// <summary>Arranges the characters of a text, and breaks them into lines.</summary>
internal sealed class TextLayout
{
    // Allows for rounding errors, so that a label exactly as wide as its text doesn't wrap.
    private const float Tolerance = 0.01f;

    // Smaller differences in width are not visible.
    private const float EvenPrecision = 4;

    private readonly List<Letter> _letters = [];
    private readonly List<TextLine> _lines = [];

    public ReadOnlySpan<Letter> Letters => CollectionsMarshal.AsSpan(_letters);
    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);
    public float Width { get; private set; }

    /// <summary>Whether a word is wider than its line, so that it continues in the next one.</summary>
    public bool SplitsWord { get; private set; }

    /// <summary>Clears the characters, and returns the list to fill it with a new text.</summary>
    public List<Letter> Begin()
    {
        _letters.Clear();
        return _letters;
    }

    /// <summary>Breaks the text into at most so many lines. Returns whether all of it fits.</summary>
    public bool Break(float maxWidth, int maxLines)
    {
        _lines.Clear();
        SplitsWord = false;
        int next = 0;
        do
        {
            _lines.Add(LineFrom(next, maxWidth));
            next = _lines[^1].End;
        }
        while (_lines.Count < maxLines && (next < _letters.Count || EndsWithOpenLine()));
        return next == _letters.Count;
    }

    /// <summary>
    /// Breaks the text again, at about the narrowest width that needs no more lines. This avoids a single word in the last line.
    /// </summary>
    public void Even()
    {
        if (!Wraps()) return;

        int count = _lines.Count;
        float narrow = 0, wide = 0;
        foreach (TextLine line in _lines) (narrow, wide) = (narrow + line.Width / count, MathF.Max(wide, line.Width));
        while (wide - narrow > EvenPrecision)
        {
            float middle = (narrow + wide) / 2;
            if (Break(middle, count) && !SplitsWord) wide = middle;
            else narrow = middle;
        }
        Break(wide, count);
    }

    /// <summary>Removes everything after the last line, and ends that line with an ellipsis.</summary>
    public void Cut(float maxWidth, Letter ellipsis)
    {
        int first = _lines[^1].First, end = _lines[^1].End;
        while (end > first && !CanStandBefore(ellipsis, _letters[end - 1], maxWidth)) end--;

        ellipsis.X = end > first ? _letters[end - 1].Right : 0;
        _letters.RemoveRange(end, _letters.Count - end);
        _letters.Add(ellipsis);
        _lines[^1] = new TextLine(first, _letters.Count, ellipsis.Right);
    }

    public void Align(TextAlign align)
    {
        Width = 0;
        foreach (TextLine line in _lines) Width = MathF.Max(Width, line.Width);
        float share = (int)align / 2f; // part of the free space on the left
        for (int i = 0; i < _lines.Count; i++) _lines[i] = _lines[i] with { X = (Width - _lines[i].Width) * share };
    }

    private TextLine LineFrom(int first, float maxWidth)
    {
        Span<Letter> letters = CollectionsMarshal.AsSpan(_letters);
        int breakAt = first;
        float x = 0, breakWidth = 0;
        for (int i = first; i < letters.Length; i++)
        {
            ref Letter letter = ref letters[i];
            if (i > first) x += letter.Kerning;
            letter.X = x;
            if (letter.EndsLine) return new TextLine(first, i + 1, MathF.Min(x, maxWidth));

            x += letter.Width;
            if (letter.IsBlank) // spaces may extend past the edge
            {
                if (i > first && !letters[i - 1].IsBlank) breakWidth = letter.X;
                breakAt = i + 1;
            }
            else if (x > maxWidth + Tolerance && i > first)
            {
                if (breakAt > first) return new TextLine(first, breakAt, breakWidth);
                SplitsWord = true;
                return new TextLine(first, i, letter.X);
            }
            else if (MayEndLine(letters, i))
            {
                breakAt = i + 1;
                breakWidth = x;
            }
        }
        return new TextLine(first, letters.Length, MathF.Min(x, maxWidth));
    }

    /// <summary>Whether a line ends where the text itself has no line break.</summary>
    private bool Wraps()
    {
        for (int i = 0; i < _lines.Count - 1; i++)
        {
            if (!_letters[_lines[i].End - 1].EndsLine) return true;
        }
        return false;
    }

    // Allows a break in "anak-anak" and "home/ayu", but not in "-5", "8-10" or "3/4".
    private static bool MayEndLine(ReadOnlySpan<Letter> letters, int at) =>
        letters[at].Code is '-' or '/' or '\\' && at > 0 && char.IsLetter(letters[at - 1].Code)
        && at + 1 < letters.Length && (char.IsLetter(letters[at + 1].Code) || letters[at + 1].Code == '.');

    private bool EndsWithOpenLine() => _lines[^1].End > _lines[^1].First && _letters[^1].EndsLine;

    private static bool CanStandBefore(in Letter ellipsis, in Letter last, float maxWidth) =>
        !last.IsBlank && !last.EndsLine && last.Right + ellipsis.Width <= maxWidth;
}
