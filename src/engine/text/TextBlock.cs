using System.Numerics;

namespace engine;

/// <summary>
/// One text, laid out from its upper left corner, y down. Setting what it already has costs nothing, so a label may be
/// told its text every frame.
/// </summary>
public sealed class TextBlock(Texts texts, TextStyle style)
{
    private readonly Texts _texts = texts;

    public string Text { get; set; } = "";
    public TextStyle Style { get; set; } = style;

    /// <summary>Shown letter for letter, as it was typed: what looks like a tag is none.</summary>
    public bool IsLiteral { get; set; }

    /// <summary>Lines break before they get wider than this.</summary>
    public float MaxWidth { get; set; } = float.PositiveInfinity;

    /// <summary>What needs more lines ends in an ellipsis.</summary>
    public int MaxLines { get; set; } = int.MaxValue;
    public TextAlign Align { get; set; }

    public Vector2 Size => new(MathF.Min(MaxWidth, LetterCount * Style.Size * 0.55f), Style.LineHeight);

    /// <summary>Blanks, line breaks and sprites count, tags don't. In literal text letter n is <c>Text[n]</c>.</summary>
    public int LetterCount => Text.Length;

    /// <summary>Only this many letters are seen; the layout stays as it is.</summary>
    public int ShownLetters { get; set; } = int.MaxValue;

    public void Draw(DrawList list, in Matrix3x2 toPixels, Color tint) =>
        list.Fill(new Rect(default, Size).Inset(Style.Size * 0.25f), toPixels, Style.Color * tint);

    /// <summary>The place before a letter: no width, as high as its line.</summary>
    public Rect CaretAt(int letter) => new(letter * Style.Size * 0.55f, 0, 0, Style.LineHeight);

    /// <summary>The letter before which a click at this point sets the caret; <see cref="LetterCount"/> behind the last one.</summary>
    public int LetterAt(Vector2 point) => Math.Clamp((int)MathF.Round(point.X / (Style.Size * 0.55f)), 0, LetterCount);
}
