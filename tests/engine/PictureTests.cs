using System.Numerics;

namespace engine.tests;

public sealed class PictureTests : IDisposable
{
    private const string Teal = "#2E6C7E";
    private const long TextureMemoryBytes = 96 << 20;

    private static readonly string PhotoPath = Path.Combine(TestStage.GameContentFolder, "downloads", "spritebundle", "Pulang.jpg");

    private readonly TestStage _testStage = new();
    private readonly Dictionary<TexturePage, byte[]> _textures = [];

    public PictureTests() => Pictures.IsRendering = true;

    private PictureStore Pictures => _testStage.Stage.Pictures;

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData(1, 0, 0, 16, 16)]
    [InlineData(2.7f, 0, 0, 44, 44)]              // 43.2: rounded up to avoid hairlines
    [InlineData(2 / 3f, -10, -20, 11, 12)]        // -6.67 to 4, -13.33 to -2.67
    public void Picture_pixels_align_with_window_pixels(float pixelsPerUnit, float x, float y, int width, int height)
    {
        Picture tile = CreateFilledPicture("tile", new Rect(x, y, 16, 16), Teal);

        (Region region, Rect bounds) = Rasterize(tile, pixelsPerUnit);

        Assert.Equal((width, height), ((int)region.Pixels.Width, (int)region.Pixels.Height));
        Assert.Equal(MathF.Round(bounds.X * pixelsPerUnit), bounds.X * pixelsPerUnit, 0.001f);
        Assert.Equal(width, bounds.Width * pixelsPerUnit, 0.001f);
        Assert.Equal([Teal], Colors(region));
    }

    [Fact]
    public void Previous_screen_stays_visible_until_the_pictures_of_a_new_one_are_ready()
    {
        ShowPanelAndPoster(posterSide: 16);

        _testStage.Step();
        Assert.Equal(1, ScreenQuadCount); // the first panel

        _testStage.Step();
        Assert.Equal(3, ScreenQuadCount); // both panels and the poster
    }

    [Fact]
    public void New_screen_appears_without_a_picture_that_takes_too_long()
    {
        ShowPanelAndPoster(posterSide: 4000); // takes more than a second

        _testStage.Step();
        Assert.Equal(1, ScreenQuadCount);

        _testStage.Play(seconds: 1);
        Assert.Equal(2, ScreenQuadCount); // both panels
    }

    [Fact]
    public void Only_tiles_fill_their_last_partial_pixel()
    {
        Picture button = Pictures.FromSvg("button", new Rect(0, 0, 16, 16), () =>
            $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 16"><rect width="16" height="16" rx="4" fill="{Teal}"/></svg>""");

        Region region = Rasterize(button, 2.7f).Region;
        var lastPixel = new Rect(region.Pixels.Right - 1, region.Pixels.Center.Y, 1, 1);

        Assert.NotEqual([Teal], Colors(region with { Pixels = lastPixel }));
    }

    [Theory]
    [InlineData(1.8f)]
    [InlineData(2.7f)]
    public void Tiles_meet_without_a_hairline(float pixelsPerUnit)
    {
        Picture tile = Pictures.FromSvg("tile", new Rect(0, 0, 32, 16), () =>
            $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 16"><rect width="32" height="16" fill="white"/><rect width="32" height="16" fill="{Teal}"/></svg>""");
        Picture floor = Pictures.FromTiles("floor", new Rect(0, 0, 48, 16),
            new Tile[,] { { new(tile) }, { new(tile, Column: 1) }, { new(tile, IsMirrored: true) } });

        Assert.Equal([Teal], Colors(Rasterize(floor, pixelsPerUnit).Region));
    }

    [Theory]
    [InlineData(720)]
    [InlineData(1080)]
    public void Wide_picture_is_drawn_in_sections_without_gaps_or_overlaps(int windowHeight)
    {
        Picture street = CreateFilledPicture("street", new Rect(0, -195, 501, 195), Teal);
        _testStage.Stage.Frame.Size = new(4000, windowHeight);
        _testStage.Add("street").Add(new Sprite { Picture = street });
        _testStage.Step();
        _testStage.StepUntil(() => !Pictures.IsBusy);

        DrawList drawn = _testStage.Stage.Frame.World;
        Vertex[][] quads = [.. drawn.Vertices.ToArray().Chunk(4)];
        Assert.Equal(6, quads.Length);
        Assert.All(PagesOf(drawn).Zip(quads), quad => Assert.Equal([Teal], Colors(RegionOf(quad.First, quad.Second))));

        // Sections must touch exactly: a gap would show as a seam, and an overlap would draw the colour twice.
        const int firstCorner = 0, oppositeCorner = 2;
        Assert.Equal(PositionsOf(firstCorner, position => position.X)[1..], PositionsOf(oppositeCorner, position => position.X)[..^1]);
        Assert.Equal(PositionsOf(firstCorner, position => position.Y)[1..], PositionsOf(oppositeCorner, position => position.Y)[..^1]);

        float[] PositionsOf(int corner, Func<Vector2, float> coordinate) =>
            [.. quads.Select(quad => coordinate(quad[corner].Position)).Distinct().Order()];
    }

    [Fact]
    public void Part_of_a_picture_shares_the_texture_of_the_whole()
    {
        Picture sheet = Pictures.FromSvg("sheet", new Rect(0, 0, 100, 50), () =>
            $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 50"><rect x="60" y="10" width="20" height="30" fill="{Teal}"/></svg>""");

        Region whole = Rasterize(sheet, 2).Region;
        (Region limb, Rect limbBounds) = sheet.Crop(new Rect(60, 10, 20, 30)).PixelsAt(2)!.Value;

        Assert.Same(whole.Page, limb.Page);
        Assert.Equal(new Rect(60, 10, 20, 30), limbBounds);
        Assert.Equal([Teal], Colors(limb));
    }

    [Fact]
    public void A_button_does_not_blink_when_it_is_pressed_for_the_first_time()
    {
        UIPicture Face(string name) => new(CreateFilledPicture(name, new Rect(0, 0, 16, 16), Teal));
        var look = new ButtonLook(Face("normal")) { Hover = Face("hover"), Pressed = Face("pressed") };
        var button = new Button { Width = 64, Height = 64, Look = look };
        _testStage.Add("screen").Add(new Canvas { Children = [button] });
        _testStage.Step();
        _testStage.StepUntil(() => !Pictures.IsBusy);

        new InputSimulator(_testStage).PointAt(button).Press();

        Assert.NotEqual(0, ScreenQuadCount);
    }

    [Fact]
    public void Child_of_an_image_stays_hidden_until_the_image_is_ready()
    {
        Picture flower = CreateFilledPicture("flower", new Rect(0, 0, 16, 16), Teal);
        Rasterize(flower, 1);
        var card = new Image(CreateFilledPicture("card", new Rect(0, 0, 64, 64), Teal)) { Children = [new Image(flower)] };
        _testStage.Add("screen").Add(new Canvas { Children = [card] });

        _testStage.Step();
        Assert.DoesNotContain(_testStage.Stage.Frame.Screen.Vertices.ToArray(), static corner => corner.Color != 0);

        _testStage.StepUntil(() => !Pictures.IsBusy);
        _testStage.Step();
        Assert.Equal(2, ScreenQuadCount);
    }

    [Fact]
    public void Picture_is_rendered_again_only_when_its_size_stops_changing()
    {
        Picture panel = CreateFilledPicture("panel", new Rect(0, 0, 100, 100), Teal);
        Rasterize(panel, 1);

        // Above twice its size, the picture would count as blurred, and be rendered at once.
        const float lastScale = 1.9f;
        for (float scale = 1; scale < lastScale; scale += 0.02f)
        {
            _testStage.Step();
            Assert.Equal(100, WidthAt(scale));
        }

        _testStage.StepUntil(() => WidthAt(lastScale) == 100 * lastScale);
        Assert.False(Pictures.IsBusy);

        float WidthAt(float scale) => panel.PixelsAt(scale)!.Value.Region.Pixels.Width;
    }

    [Theory]
    [InlineData("nowhere", null)]
    [InlineData("torn.svg", "<svg viewBox='0 0 64 64'><rect")]
    [InlineData("boxless.svg", "<svg xmlns='http://www.w3.org/2000/svg'/>")]
    [InlineData("empty.svg", "")]
    [InlineData("letter.svg", "<p>Dear Dinda</p>")]
    [InlineData("cut.png", "iVBORw0KGgoAAAANSUhEUgAAAEAAAABACAMAAACdt4HsAAAAA1BMVEXIQTtgr21CAAAAG0lEQVRYw+3BgQAA")]
    [InlineData("letter.jpg", "RGVhciBEaW5kYQ==")]
    public void Missing_or_broken_picture_is_logged_once_and_shown_as_placeholder(string file, string? content)
    {
        string path = Path.Combine(_testStage.Folder, file);
        if (content is not null && file.EndsWith(".svg")) File.WriteAllText(path, content);
        else if (content is not null) File.WriteAllBytes(path, Convert.FromBase64String(content));
        string name = Path.ChangeExtension(path, null);

        string[] colors = Colors(Rasterize(Pictures.Get(name), 4).Region);
        Rasterize(Pictures.Get(name), 8);

        Assert.Contains("#F4B440", colors);
        Assert.Contains(name, Assert.Single(_testStage.LoggedErrors).Text);
    }

    [Theory]
    [InlineData("flag.png", "iVBORw0KGgoAAAANSUhEUgAAAAgAAAAIAQMAAAD+wSzIAAAABlBMVEXIQTs6RXTp/0VsAAAADElEQVQI12PgZ0CBAAPQAHmXHhuxAAAAAElFTkSuQmCC")]
    [InlineData("flag.jpg", "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAA0JCgsKCA0LCgsODg0PEyAVExISEyccHhcgLikxMC4pLSwzOko+MzZGNywtQFdBRkxOUlNSMj5aYVpQYEpRUk//2wBDAQ4ODhMREyYVFSZPNS01T09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT0//wAARCAAIAAgDAREAAhEBAxEB/8QAFAABAAAAAAAAAAAAAAAAAAAABf/EABcQAAMBAAAAAAAAAAAAAAAAAAAEQoH/xAAVAQEBAAAAAAAAAAAAAAAAAAAABf/EABkRAAIDAQAAAAAAAAAAAAAAAABCBAWBwf/aAAwDAQACEQMRAD8AGejRCbCjaJvD/9k=")]
    public void Png_and_jpg_files_are_drawn(string file, string content)
    {
        File.WriteAllBytes(Path.Combine(_testStage.Folder, file), Convert.FromBase64String(content));

        Picture flag = Pictures.Get(Path.Combine(_testStage.Folder, "flag"));

        Assert.Equal(new Rect(0, 0, 8, 8), flag.Bounds);
        Assert.NotEqual(1, Colors(Rasterize(flag, 1).Region).Length);
    }

    [Fact]
    public async Task Downloaded_photo_keeps_its_own_resolution_until_it_is_freed()
    {
        Picture photo = (await Pictures.FromPhoto("Pulang", File.ReadAllBytes(PhotoPath)))!;
        Region region = Rasterize(photo, pixelsPerUnit: 3).Region;
        Assert.Equal(new Vector2(2560, 1440), region.Pixels.Size);

        PictureStore.Free(photo);
        Assert.True(region.Page.IsFreed);
    }

    [Fact]
    public async Task Truncated_photo_is_refused()
    {
        byte[] file = File.ReadAllBytes(PhotoPath);

        Assert.Null(await Pictures.FromPhoto("half of it", file[..(file.Length / 2)]));
    }

    [Fact]
    public void Pictures_in_use_are_never_freed()
    {
        Picture clock = CreateFilledPicture("clock", new Rect(0, 0, 64, 64), Teal);
        TexturePage firstPageOfClock = Rasterize(clock, 1).Region.Page;
        List<Picture> drawn = [clock];

        foreach (Picture place in CreateTooManyPlaces())
        {
            _testStage.StepUntil(() =>
            {
                Assert.All(drawn, picture => Assert.False(picture.PixelsAt(1)!.Value.Region.Page.IsFreed));
                return place.PixelsAt(1) is not null;
            });
            drawn.Add(place);
        }

        Assert.True(firstPageOfClock.IsFreed); // the clock has moved from its almost empty page to another one
    }

    [Fact]
    public void Pictures_that_are_no_longer_drawn_are_freed_when_memory_is_short()
    {
        // A page can be used again for another picture.
        HashSet<TexturePage> pages = [.. CreateTooManyPlaces().Select(place => Rasterize(place, 1).Region.Page)];

        Assert.InRange(pages.Where(static page => !page.IsFreed).Sum(static page => 4L * page.Width * page.Height), 1, TextureMemoryBytes);
    }

    [Fact]
    public void Freed_picture_is_rendered_again_when_it_is_drawn()
    {
        Picture[] places = CreateTooManyPlaces();
        foreach (Picture place in places) Rasterize(place, 1);
        Assert.Null(places[0].PixelsAt(1));

        Assert.False(Rasterize(places[0], 1).Region.Page.IsFreed);
    }

    [Fact]
    public void Getting_a_ready_picture_allocates_no_memory()
    {
        Picture panel = CreateFilledPicture("panel", new Rect(0, 0, 100, 100), Teal);
        Rasterize(panel, 1);

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++) panel.PixelsAt(1);

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Every_picture_of_the_game_can_be_drawn()
    {
        string folder = _testStage.Stage.Platform.ContentFolder;
        string[] files = [.. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Where(file => Path.GetExtension(file) is ".svg" or ".png" or ".jpg")];

        IEnumerable<string> names = files.Select(file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null));
        Task ready = Pictures.Prepare(names.Select(Pictures.Get), 0.5f);
        _testStage.StepUntil(() => ready.IsCompleted);

        Assert.NotEmpty(files);
        Assert.Empty(_testStage.LoggedErrors);
    }

    private int ScreenQuadCount => _testStage.Stage.Frame.Screen.QuadCount;

    /// <summary>Shows a plain panel, and a moment later another one with a picture that isn't rendered yet.</summary>
    private void ShowPanelAndPoster(int posterSide)
    {
        _testStage.Add("panel").Add(new Canvas { Children = [new Fill(Color.White)] });
        _testStage.Step();
        Picture poster = CreateFilledPicture("poster", new Rect(0, 0, posterSide, posterSide), Teal);
        _testStage.Add("panel with poster").Add(new Canvas { Children = [new Fill(Color.White) { Children = [new Image(poster)] }] });
    }

    private Picture CreateFilledPicture(string name, Rect bounds, string color) => Pictures.FromSvg(name, bounds, () =>
        $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="{bounds.X} {bounds.Y} {bounds.Width} {bounds.Height}"><rect x="{bounds.X}" y="{bounds.Y}" width="{bounds.Width}" height="{bounds.Height}" fill="{color}"/></svg>""");

    /// <summary>Creates pictures that need three times the texture memory together.</summary>
    private Picture[] CreateTooManyPlaces()
    {
        const int side = 2000, bytes = 4 * side * side;
        return
        [
            .. Enumerable.Range(0, (int)(3 * TextureMemoryBytes / bytes))
                .Select(number => CreateFilledPicture($"place {number}", new Rect(0, 0, side, side), Teal)),
        ];
    }

    private PicturePixels Rasterize(Picture picture, float pixelsPerUnit)
    {
        Task ready = Pictures.Prepare([picture], pixelsPerUnit);
        _testStage.StepUntil(() => ready.IsCompleted);
        return picture.PixelsAt(pixelsPerUnit)!.Value;
    }

    private static IEnumerable<TexturePage> PagesOf(DrawList list) =>
        list.Batches.ToArray().SelectMany(batch => Enumerable.Repeat(batch.Page, batch.QuadCount));

    private static Region RegionOf(TexturePage page, Vertex[] quad)
    {
        Vector2 pageSize = new(page.Width, page.Height), corner = quad[0].TextureCoordinates * pageSize;
        return new Region(page, new Rect(corner, quad[2].TextureCoordinates * pageSize - corner));
    }

    /// <summary>All colours of a region, as the graphics card would hold them.</summary>
    private string[] Colors(Region region)
    {
        TexturePage page = region.Page;
        if (!_textures.TryGetValue(page, out byte[]? texture)) _textures[page] = texture = new byte[page.Width * page.Height * 4];
        while (page.TryTake(out PagePatch patch))
        {
            using Pixels pixels = patch.Pixels;
            for (int row = 0; row < pixels.Height; row++)
            {
                Span<byte> target = texture.AsSpan(((patch.Y + row) * page.Width + patch.X) * 4);
                pixels.Bytes.Slice(row * pixels.Width * 4, pixels.Width * 4).CopyTo(target);
            }
        }

        var colors = new HashSet<string>();
        for (int y = (int)region.Pixels.Y; y < region.Pixels.Bottom; y++)
        {
            for (int x = (int)region.Pixels.X; x < region.Pixels.Right; x++)
            {
                colors.Add("#" + Convert.ToHexString(texture, (y * page.Width + x) * 4, 3));
            }
        }
        return [.. colors];
    }
}
