/*
 * Checks the layout and drawing of TextBlock: tags, line breaks, truncation, carets, glyph pages
 * and fonts. Most tests create a block with CreateBlock, set its limits, and read its size or
 * character count, which need no drawing. The others draw into _list and examine its quads,
 * vertices or texture pages. Draw clears that list first, so it then holds a single block; tests
 * that call TextBlock.Draw directly add to what is there. Tests of missing fonts use a second
 * stage with a content folder of their own.
 */
using System.Numerics;

namespace engine.tests;

public sealed class TextTests : IDisposable
{
    private static readonly TextStyle DefaultStyle =
        new("PelundiRounded-SemiBold", 40, Color.Black) { BoldFont = "PelundiRounded-ExtraBold" };

    /// <summary>
    /// The corners of a quad follow each other; the first and the third are opposite.
    /// </summary>
    private const int VerticesPerQuad = 4;

    // As alpha, blue, green, red.
    private const uint Black = 0xFF000000, Red = 0xFF0000FF, Green = 0xFF00FF00;

    private readonly TestStage _testStage = new();
    private readonly DrawList _list = new();

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData("<b>Pagi</b>", "Pagi")]
    [InlineData("<color=red><b>+</b>3</color>", "+3")]
    [InlineData("<color=\"red\">a</color><color=#C8413B>b", "ab")]
    [InlineData("3 < 4 and <b>5</b> > 4", "3 < 4 and 5 > 4")]
    [InlineData("<i>a</i>", "a")]
    [InlineData("<u>a</u> <color=merah>b <sprite=99> </b><", "<u>a</u> <color=merah>b <sprite=99> </b><")]    // none of these is a tag
    public void Tags_take_no_space_but_unknown_ones_are_shown_as_text(string text, string shownText)
    {
        TextStyle style = DefaultStyle with { BoldFont = null }; // bold letters would be wider
        TextBlock marked = new(_testStage.Stage.TextResources, style) { Text = text };
        // The reference shows the expected text without looking for tags. Equal counts and sizes
        // prove that known tags leave no trace, and that unknown ones, sprites that aren't set,
        // and stray end tags stay visible.
        TextBlock plain = new(_testStage.Stage.TextResources, style) { Text = shownText, IsLiteral = true };

        Assert.Equal(plain.CharacterCount, marked.CharacterCount);
        Assert.Equal(plain.Size, marked.Size);
    }

    [Fact]
    public void Colors_nest_and_end()
    {
        // An end tag returns to the color around it, not to the default: "d" is red again after
        // the green "c".
        Draw(CreateBlock("a<color=#FF0000>b<color=#00FF00>c</color>d</color>e"));

        Assert.Equal([Black, Red, Green, Red, Black], ColorsOfQuads());
    }

    [Fact]
    public void Surplus_end_tag_does_not_change_the_color()
    {
        Draw(CreateBlock("<color=#FF0000>a</color></color>b"));

        uint[] colors = ColorsOfQuads();
        // Without blanks, each shown character is one quad: 1 + 8 + 1 = 10.
        Assert.Equal("a</color>b".Length, colors.Length); // the surplus tag is shown
        Assert.Equal(Black, colors[^1]);
    }

    [Fact]
    public void Sprite_counts_as_one_character_and_keeps_its_aspect_ratio()
    {
        _testStage.Stage.TextResources.SetSprite(4, _testStage.Stage.Pictures.FromSvg("coin", new Rect(0, 0, 64, 32), () => "<svg/>"));

        TextBlock price = CreateBlock("<sprite=4>");

        Assert.Equal(1, price.CharacterCount);
        // The picture is twice as wide as high and gets the height of the font size, so its width
        // is 2 * 40 = 80.
        Assert.Equal(2 * DefaultStyle.Size, price.Size.X, 0.01f);
    }

    [Fact]
    public void Literal_text_shows_its_tags()
    {
        TextBlock typed = CreateBlock("<b>x</b>");
        typed.IsLiteral = true;

        // Three characters for the start tag, one for the letter and four for the end tag.
        Assert.Equal(8, typed.CharacterCount);
    }

    /// <summary>
    /// Kerning moves the slanted sides of A and V together, so the pair is narrower than its
    /// letters apart.
    /// </summary>
    [Fact]
    public void Glyph_pairs_are_kerned() => Assert.True(WidthOf("AV") < WidthOf("A") + WidthOf("V"));

    /// <summary>Otherwise, a clock would move while it runs.</summary>
    [Fact]
    public void All_digits_have_the_same_width() => Assert.Equal(WidthOf("08:30"), WidthOf("11:17"), 0.001f);

    [Theory]
    [InlineData("satu dua tiga", 10_000, 1)]
    [InlineData("satu\ndua\n", 10_000, 3)]
    [InlineData("satu dua   tiga", 200, 2)]
    [InlineData("anak-anak", 140, 2)]
    [InlineData("pertanggungjawaban", 140, 4)]    // longer than a line: it breaks anywhere
    [InlineData("", 140, 1)]
    public void Lines_break_at_blanks_hyphens_and_newlines(string text, float maxWidth, int lines)
    {
        TextBlock block = CreateBlock(text);
        block.MaxWidth = maxWidth;

        // A newline at the end opens another, empty line, and an empty text is still one line
        // high.
        Assert.Equal(lines, block.Size.Y / DefaultStyle.LineHeight);
        Assert.True(block.Size.X <= maxWidth);
    }

    [Theory]
    [InlineData("satu dua tiga empat", "satu dua tiga", "tiga empat")]    // no single word on the last line
    [InlineData("data/Pelundi/reports", "data/Pelundi/rep", "reports")]
    public void Line_breaks_avoid_a_very_short_last_line(string text, string widestLine, string lastLine)
    {
        TextBlock block = CreateBlock(text);
        // Just wide enough for the widest line. Filling lines greedily would leave "empat" or
        // "orts" alone on the last line; the break has to come earlier instead.
        block.MaxWidth = CreateBlock(widestLine).Size.X;

        // The first character whose caret is below the first line starts the second one. First
        // throws if the text did not break at all.
        int first = Enumerable.Range(0, text.Length).First(index => block.CaretAt(index).Y > 0);
        Assert.Equal(lastLine, text[first..]);
    }

    [Fact]
    public void A_label_as_wide_as_its_text_does_not_break()
    {
        TextBlock block = CreateBlock("Toserba Afen, Kafe Bebek");
        // A label sized to its text gets exactly this width, so a rounding error must not push the
        // last word onto a new line.
        block.MaxWidth = block.Size.X;

        Assert.Equal(DefaultStyle.LineHeight, block.Size.Y);
    }

    [Fact]
    public void Text_that_does_not_fit_ends_in_an_ellipsis()
    {
        const string text = "Pagi! Aku baru panen cabai di kebun.";
        TextBlock block = CreateBlock(text);
        block.MaxWidth = 300;
        block.MaxLines = 1;

        // The lower bound makes sure that no more is cut off than necessary.
        Assert.InRange(block.Size.X, 200, 300);
        // The count includes the ellipsis, hence one character less of the original text.
        string shown = text[..(block.CharacterCount - 1)] + "…";
        Assert.Equal(WidthOf(shown), block.Size.X, 3f); // apart from the kerning of the ellipsis
    }

    [Fact]
    public void Truncated_text_is_complete_again_when_it_has_room()
    {
        TextBlock block = CreateBlock("Pagi! Aku baru panen cabai di kebun.");
        float fullWidth = block.Size.X;
        // The limits may shorten only what is shown: the block must keep its whole text, or it
        // could not grow back below.
        block.MaxLines = 1;
        block.MaxWidth = 300;
        Assert.InRange(block.Size.X, 0, 300);

        block.MaxWidth = fullWidth;

        Assert.Equal(fullWidth, block.Size.X);
    }

    [Fact]
    public void Partly_shown_text_has_its_characters_in_their_final_positions()
    {
        TextBlock block = CreateBlock("Aku pulang dua minggu saja, Bu.");
        block.MaxWidth = 300;
        block.Align = TextAlign.Center;
        Draw(block);
        // Copied, because the next Draw clears the list.
        Vertex[] all = _list.Vertices.ToArray();

        // Counts 14 characters with blanks, of which 12 are drawn, so 48 vertices are compared. If
        // the centered lines were laid out from the visible part alone, these would have moved.
        block.VisibleCharacters = "Aku pulang dua".Length;
        Draw(block);

        Assert.Equal(all[..("Akupulangdua".Length * VerticesPerQuad)], _list.Vertices.ToArray()); // blanks aren't drawn
    }

    [Fact]
    public void Character_found_at_a_point_matches_the_caret_drawn_there()
    {
        TextBlock block = CreateBlock("Halo, 😀 Warga! Beritanya\nbelum terjadi.");
        block.IsLiteral = true;
        block.MaxWidth = 300;

        // Includes the position after the last character, where ElementAtOrDefault returns a zero
        // character instead of failing.
        for (int index = 0; index <= block.CharacterCount; index++)
        {
            // The second half of an emoji has no caret position of its own.
            if (char.IsLowSurrogate(block.Text.ElementAtOrDefault(index))) continue;
            Assert.Equal(index, block.CharacterAt(block.CaretAt(index).Center));
        }
    }

    [Theory]
    [InlineData(1280)]
    [InlineData(1920)]
    [InlineData(2560)]
    public void Glyph_pixels_align_with_window_pixels(float windowWidth)
    {
        // Gives fractional positions deliberately hard to align: at a width of 1280, the origin
        // lands at (22.2, 29.6).
        Matrix3x2 toPixels = Matrix3x2.CreateTranslation(33.3f, 44.4f) * Matrix3x2.CreateScale(windowWidth / 1920);
        CreateBlock("Alun-Alun").Draw(_list, toPixels, Color.White);

        TexturePage page = _list.Batches[0].Page;
        for (int i = 0; i < _list.Vertices.Length; i += VerticesPerQuad)
        {
            Vertex from = _list.Vertices[i], to = _list.Vertices[i + 2];
            Assert.Equal(new Vector2(MathF.Round(from.Position.X), MathF.Round(from.Position.Y)), from.Position);
            // A quad must be as many pixels wide and high as its piece of the page; otherwise the
            // glyph would be resampled and blurred.
            Assert.Equal((to.TextureCoordinates.X - from.TextureCoordinates.X) * page.Width, to.Position.X - from.Position.X, 0.01f);
            Assert.Equal((to.TextureCoordinates.Y - from.TextureCoordinates.Y) * page.Height, to.Position.Y - from.Position.Y, 0.01f);
        }
    }

    [Fact]
    public void Growing_text_is_not_rendered_anew_every_frame()
    {
        TextBlock block = CreateBlock("o");
        // The letter grows from 1/60 of its size to the whole. A new rendering at each scale would
        // make 60 patches; a few sizes must serve for the frames between them.
        for (int frame = 1; frame <= 60; frame++) block.Draw(_list, Matrix3x2.CreateScale(frame / 60f), Color.White);

        Assert.InRange(PatchesOf(_list.Batches[0].Page), 1, 6); // a patch for each time it was rendered
    }

    [Fact]
    public void Unused_glyph_pages_are_freed_but_never_those_being_drawn()
    {
        var pages = new HashSet<TexturePage>();
        for (int size = 200; size < 300; size++)
        {
            // Every size needs glyphs of its own, which fills page after page. The frame played in
            // between gives the stage a chance to free old ones.
            _testStage.Step();
            Draw(new TextBlock(_testStage.Stage.TextResources, DefaultStyle with { Size = size }) { Text = "Selamat!" });
            foreach (Batch batch in _list.Batches)
            {
                // Checked right after drawing: freeing a page that the list still refers to would
                // leave its quads without a picture.
                Assert.False(batch.Page.IsFreed);
                pages.Add(batch.Page);
            }
        }

        Assert.InRange(pages.Count(page => !page.IsFreed), 1, 10);
        Assert.True(pages.Count > 20); // otherwise none had to be freed
    }

    [Fact]
    public void Drawing_text_again_allocates_no_memory()
    {
        TextBlock block = CreateBlock("Pukul <b>delapan</b> lewat empat belas"), clock = CreateBlock("08:30");
        string[] times = ["08:30", "08:31"];
        long before = 0;
        for (int frame = 0; frame < 100; frame++)
        {
            // The first 50 frames fill caches and buffers and show both times of the clock. Only
            // the frames after them are measured.
            if (frame == 50) before = GC.GetAllocatedBytesForCurrentThread();
            // Changes every ten frames, so the measured half includes changes of text. The strings
            // exist already and add no memory.
            clock.Text = times[frame / 10 % 2];
            Draw(block);
            clock.Draw(_list, Matrix3x2.Identity, Color.White);
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Character_missing_in_the_font_is_drawn_as_a_box_and_logged_once()
    {
        var lines = new List<LogLine>();
        _testStage.Stage.Log.Written += lines.Add;

        Draw(CreateBlock("жж"));
        Draw(CreateBlock("ж"));

        // Only the second block counts here, as Draw has cleared the first. The character occurs
        // three times in two blocks, but is logged once.
        Assert.Equal(1, _list.QuadCount);
        Assert.Contains("U+0436", Assert.Single(lines).Text);
    }

    [Theory]
    [InlineData("not there", 0)]
    [InlineData("no font at all", 5)]
    [InlineData("cut off", 60_000)]
    public void Missing_or_broken_font_is_logged_once_and_replaced_by_another(string name, int length)
    {
        string fonts = Path.Combine(_testStage.Stage.Platform.ContentFolder, "font");
        string folder = Directory.CreateDirectory(Path.Combine(_testStage.Folder, "font")).FullName;
        byte[] font = File.ReadAllBytes(Path.Combine(fonts, "PelundiRounded-SemiBold.ttf"));
        // A length of 0 writes no file. The range throws if the real font is shorter than 60,000
        // bytes.
        if (length > 0) File.WriteAllBytes(Path.Combine(folder, name + ".ttf"), font[..length]);
        // The one usable font in this folder, so it must be the replacement; equal widths show
        // that it was taken.
        File.Copy(Path.Combine(fonts, "PelundiRounded-ExtraBold.ttf"), Path.Combine(folder, "other.ttf"));
        using var stage = new Stage(new Platform { DataFolder = _testStage.Folder, ContentFolder = _testStage.Folder });
        var lines = new List<LogLine>();
        stage.Log.Written += lines.Add;

        Assert.Equal(WidthIn("other"), WidthIn(name));
        Assert.Contains(name, Assert.Single(lines).Text);

        float WidthIn(string fontName)
        {
            // Without a bold font, as that one is missing here too and could add a line to the
            // log.
            TextStyle style = DefaultStyle with { Font = fontName, BoldFont = null };
            return new TextBlock(stage.TextResources, style) { Text = "Pagi" }.Size.X;
        }
    }

    [Fact]
    public void Without_any_font_characters_are_boxes()
    {
        // The test's folder has no fonts at all, so there is no replacement either. Blanks get no
        // box.
        using var stage = new Stage(new Platform { DataFolder = _testStage.Folder, ContentFolder = _testStage.Folder });

        Draw(new TextBlock(stage.TextResources, DefaultStyle) { Text = "Selamat pagi" });

        Assert.Equal("Selamatpagi".Length, _list.QuadCount);
    }

    private TextBlock CreateBlock(string text) => new(_testStage.Stage.TextResources, DefaultStyle) { Text = text };
    /// <summary>
    /// No maximum width is set, so this is the width of the text on a single line if it has no
    /// newlines.
    /// </summary>
    private float WidthOf(string text) => CreateBlock(text).Size.X;

    private void Draw(TextBlock block)
    {
        _list.Clear();
        block.Draw(_list, Matrix3x2.Identity, Color.White);
    }

    /// <summary>
    /// One corner is enough, as a glyph has a single color.
    /// </summary>
    private uint[] ColorsOfQuads() => [.. _list.Vertices.ToArray().Chunk(VerticesPerQuad).Select(quad => quad[0].Color)];

    /// <summary>
    /// Counts by taking the patches out, so a second call would not find them again.
    /// </summary>
    private static int PatchesOf(TexturePage page)
    {
        int count = 0;
        while (page.TryTake(out _)) count++;
        return count;
    }
}
