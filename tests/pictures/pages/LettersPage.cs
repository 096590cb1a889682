/*
 * Lays out sample text in nine named styles, to check the letters, accents, symbols, inline
 * sprites and line wrapping. The constructor builds everything from the styles and colors of the
 * kit, and nothing changes afterwards. One column repeats the same sentence in each style, and the
 * other labels have fixed positions beside and below it.
 */
using userInterface;

namespace pictures;

/// <summary>The typeface in all sizes, with colours, pictures between the words and lines that wrap.</summary>
internal sealed class LettersPage : Canvas
{
    public LettersPage(Kit kit)
    {
        // Each name is used twice: to look up the style, and in parentheses in the sample, so a
        // line in the picture tells which style it shows.
        string[] texts = ["time", "title", "greeting", "name", "speech", "button", "answer", "text", "small"];
        // Used for eight of the nine samples; "title" takes the paper color instead. The color is
        // set on a copy of the style, so the kit's own style is unchanged.
        Color ink = kit.Color("ink");
        Children =
        [
            new Fill(kit.Color("paper")),
            new Column
            {
                X = 72,
                Y = 48,
                Width = 900,
                Spacing = 10,
                Children = [.. texts.Select(name => new Label($"Ayo, Warga Pelundi! 1.250 ({name})", kit.Text(name) with { Color = name == "title" ? kit.Color("paper") : ink }))],
            },
            new Label("Pedas: <color=#C8413B>cabai merah</color>, murah: 25<sprite=4>, dan <b>enak sekali</b>. <sprite=0><sprite=1><sprite=2><sprite=3><sprite=4><sprite=5><sprite=6><sprite=7><sprite=8><sprite=9><sprite=10><sprite=11><sprite=12><sprite=13><sprite=14><sprite=15>", kit.Text("speech")) { X = 1030, Y = 48, Width = 820 },
            new Label("“Kayaknya suka” itu belum kalimat. Mana subjeknya? Bukan bebannya, semangatnya! Maaf, Abang terharu.", kit.Text("text")) { X = 1030, Y = 330, Width = 820, TextAlign = TextAlign.Middle },
            new Label("ABCDEFGHIJKLMNOPQRSTUVWXYZ abcdefghijklmnopqrstuvwxyz", kit.Text("speech")) { X = 72, Y = 720 },
            new Label("ABCDEFGHIJKLMNOPQRSTUVWXYZ abcdefghijklmnopqrstuvwxyz", kit.Text("name")) { X = 72, Y = 790 },
            new Label("0123456789 ÀÉÎÕÜÇ àéîõüç Āāīō ß æ ø & @ % € © ™ ° + × ÷ ± = # ! ? “ ” ( ) { }", kit.Text("speech") with { Color = kit.Color("second") }) { X = 72, Y = 860 },
            new Label("♥ ★ ☆ ✓ ← ↑ → ↓ • …   Il1 O0 5S 8B 2Z", kit.Text("name") with { Color = kit.Color("caret") }) { X = 72, Y = 940 },
        ];
    }
}
