/*
 * Shows the theme's text styles on one static page, for judging glyphs, colors, inline sprites and
 * wrapping by eye. The whole tree of elements is built in the constructor, and nothing changes
 * after that. The left column repeats one sentence per style, with the style's name in it, while
 * the right side holds the mixed and the wrapped text. The alphabets and symbols are at fixed
 * positions below.
 */
using userInterface;

namespace pictures;

/// <summary>The font in all sizes, with colors, inline icons and wrapped lines.</summary>
internal sealed class FontPage : Canvas
{
    private const string LongText =
        "“Kayaknya suka” itu belum kalimat. Mana subjeknya? Bukan bebannya, semangatnya! Maaf, Abang terharu.";
    private const string Symbols = "0123456789 ÀÉÎÕÜÇ àéîõüç Āāīō ß æ ø & @ % € © ™ ° + × ÷ ± = # ! ? “ ” ( ) { }";

    public FontPage(UITheme theme)
    {
        string[] styleNames = ["time", "title", "greeting", "name", "speech", "button", "answer", "text", "small"];
        // Joins the tags <sprite=0> to <sprite=15> without spaces, so sixteen icons in a row also
        // have to fit the label's width of 820.
        string sprites = string.Concat(Enumerable.Range(0, 16).Select(number => $"<sprite={number}>"));
        TextStyle speech = theme.Style("speech");
        // The with expression copies the style, so the theme's own style keeps its color. "title"
        // gets the paper color, the other eight names get ink.
        TextStyle GetStyle(string name) => theme.Style(name) with { Color = theme.Color(name == "title" ? "paper" : "ink") };
        Children =
        [
            new Fill(theme.Color("paper")),
            new Column
            {
                X = 72,
                Y = 48,
                Width = 900,
                Spacing = 10,
                Children = [.. styleNames.Select(name => new Label($"Ayo, Warga Pelundi! 1.250 ({name})", GetStyle(name)))],
            },
            new Label($"Pedas: <color=#C8413B>cabai merah</color>, murah: 25<sprite=4>, dan <b>enak sekali</b>. {sprites}", speech)
            {
                X = 1030,
                Y = 48,
                Width = 820,
            },
            new Label(LongText, theme.Style("text")) { X = 1030, Y = 330, Width = 820, TextAlign = TextAlign.Center },
            new Label("ABCDEFGHIJKLMNOPQRSTUVWXYZ abcdefghijklmnopqrstuvwxyz", theme.Style("speech")) { X = 72, Y = 720 },
            new Label("ABCDEFGHIJKLMNOPQRSTUVWXYZ abcdefghijklmnopqrstuvwxyz", theme.Style("name")) { X = 72, Y = 790 },
            new Label(Symbols, speech with { Color = theme.Color("second") }) { X = 72, Y = 860 },
            new Label("♥ ★ ☆ ✓ ← ↑ → ↓ • …   Il1 O0 5S 8B 2Z",
                theme.Style("name") with { Color = theme.Color("caret") }) { X = 72, Y = 940 },
        ];
    }
}
