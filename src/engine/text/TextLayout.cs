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
    private const float BalancePrecision = 4;

    private readonly List<TextCharacter> _characters = [];
    private readonly List<TextLine> _lines = [];

    public ReadOnlySpan<TextCharacter> Characters => CollectionsMarshal.AsSpan(_characters);
    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);
    public float Width { get; private set; }

    /// <summary>Whether a word is wider than its line, so it continues in the next one.</summary>
    public bool SplitsWord { get; private set; }

    /// <summary>Clears the characters, and returns the list to fill it with a new text.</summary>
    public List<TextCharacter> Reset()
    {
        _characters.Clear();
        return _characters;
    }

    /// <summary>Breaks the text into at most so many lines. Returns whether all of it fits.</summary>
    public bool BreakLines(float maxWidth, int maxLines)
    {
        _lines.Clear();
        SplitsWord = false;
        int next = 0;
        do
        {
            _lines.Add(BuildLine(next, maxWidth));
            next = _lines[^1].End;
        }
        while (_lines.Count < maxLines && (next < _characters.Count || EndsWithLineBreak()));
        return next == _characters.Count;
    }

    /// <summary>
    /// Breaks the text again, at about the narrowest width that needs no more lines. This avoids a single word in the last line.
    /// </summary>
    public void BalanceLines()
    {
        if (!HasWrappedLines()) return;

        int count = _lines.Count;
        // The width to find lies between that of the average line and that of the widest one.
        float minWidth = 0, maxWidth = 0;
        foreach (TextLine line in _lines)
        {
            minWidth += line.Width / count;
            maxWidth = MathF.Max(maxWidth, line.Width);
        }
        while (maxWidth - minWidth > BalancePrecision)
        {
            float width = (minWidth + maxWidth) / 2;
            if (BreakLines(width, count) && !SplitsWord) maxWidth = width;
            else minWidth = width;
        }
        BreakLines(maxWidth, count);
    }

    /// <summary>Removes everything after the last line, and ends that line with an ellipsis.</summary>
    public void Truncate(float maxWidth, TextCharacter ellipsis)
    {
        int first = _lines[^1].First, end = _lines[^1].End;
        while (end > first && !FitsBeforeEllipsis(ellipsis, _characters[end - 1], maxWidth)) end--;

        ellipsis.X = end > first ? _characters[end - 1].Right : 0;
        _characters.RemoveRange(end, _characters.Count - end);
        _characters.Add(ellipsis);
        _lines[^1] = new TextLine(first, _characters.Count, ellipsis.Right);
    }

    public void AlignLines(TextAlign align)
    {
        Width = 0;
        foreach (TextLine line in _lines) Width = MathF.Max(Width, line.Width);
        for (int i = 0; i < _lines.Count; i++) _lines[i] = _lines[i] with { X = (Width - _lines[i].Width) * align.LeftFraction };
    }

    private TextLine BuildLine(int first, float maxWidth)
    {
        Span<TextCharacter> characters = CollectionsMarshal.AsSpan(_characters);
        int breakAt = first;
        float x = 0, breakWidth = 0;
        for (int i = first; i < characters.Length; i++)
        {
            ref TextCharacter character = ref characters[i];
            if (i > first) x += character.Kerning;
            character.X = x;
            if (character.IsLineBreak) return new TextLine(first, i + 1, MathF.Min(x, maxWidth));

            x += character.Width;
            if (character.IsSpace) // spaces may extend past the edge
            {
                if (i > first && !characters[i - 1].IsSpace) breakWidth = character.X;
                breakAt = i + 1;
            }
            else if (x > maxWidth + Tolerance && i > first)
            {
                if (breakAt > first) return new TextLine(first, breakAt, breakWidth);
                SplitsWord = true;
                return new TextLine(first, i, character.X);
            }
            else if (CanBreakAfter(characters, i))
            {
                breakAt = i + 1;
                breakWidth = x;
            }
        }
        return new TextLine(first, characters.Length, MathF.Min(x, maxWidth));
    }

    /// <summary>Whether a line ends where the text itself has no line break.</summary>
    private bool HasWrappedLines()
    {
        for (int i = 0; i < _lines.Count - 1; i++)
        {
            if (!_characters[_lines[i].End - 1].IsLineBreak) return true;
        }
        return false;
    }

    // Allows a break in "anak-anak" and "home/ayu", but not in "-5", "8-10" or "3/4".
    private static bool CanBreakAfter(ReadOnlySpan<TextCharacter> characters, int index) =>
        characters[index].Character is '-' or '/' or '\\' && index > 0 && char.IsLetter(characters[index - 1].Character)
        && index + 1 < characters.Length && (char.IsLetter(characters[index + 1].Character) || characters[index + 1].Character == '.');

    private bool EndsWithLineBreak() => _lines[^1].End > _lines[^1].First && _characters[^1].IsLineBreak;

    private static bool FitsBeforeEllipsis(in TextCharacter ellipsis, in TextCharacter last, float maxWidth) =>
        !last.IsSpace && !last.IsLineBreak && last.Right + ellipsis.Width <= maxWidth;
}
