/*
 * Checks that a stretched picture with a repeated centre is cut into quads that lie on whole
 * pixels and fill its area exactly. The test draws one image in windows of several sizes, steps
 * the stage once and turns the vertices of the screen's draw list back into rectangles. It
 * compares these with the image's own corners, transformed to the window and rounded.
 */
using System.Numerics;

namespace engine.tests;

public sealed class UIPictureTests : IDisposable
{
    private readonly TestStage _testStage = new();

    public void Dispose() => _testStage.Dispose();

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1366, 768)]
    [InlineData(1283, 717)]
    [InlineData(3440, 1440)]
    public void Parts_of_a_stretched_picture_meet_on_whole_pixels_in_any_window(float width, float height)
    {
        _testStage.Stage.Frame.Size = new(width, height);
        Picture header = _testStage.Stage.Pictures.FromSvg("header", new Rect(0, 0, 192, 120), () => "");
        // Borders of 48 leave 192 - 2 * 48 = 96 for the pattern and 864 - 2 * 48 = 768 to fill, so
        // it repeats 8 times.
        var ninePatch = new UIPicture(header, Edges.Symmetric(48, 10), RepeatsCenter: true);
        var image = new Image(ninePatch) { X = 72, Y = 71, Width = 864, Height = 200 };
        _testStage.Add("screen").Add(new Canvas { Children = [image] });
        _testStage.Step();

        Rect[] quads = Quads(_testStage.Stage.Frame.Screen);
        // Rounds both corners and subtracts them, because a rounded size can differ: 10.4 to 30.7
        // becomes 10 to 31, which is 21, while the size 20.3 rounds to 20.
        Vector2 corner = Round(Vector2.Transform(Vector2.Zero, image.ToWindow)), end = Round(Vector2.Transform(image.Size, image.ToWindow));
        var imagePixels = new Rect(corner, end - corner);

        // Three rows; the centre is 768 wide and the pattern 96.
        Assert.Equal(3 * (1 + 8 + 1), quads.Length);
        Assert.All(quads, quad => Assert.Equal(new Rect(Round(quad.Corner), Round(quad.Size)), quad));

        // Without gaps and overlaps, the parts have the area of the whole.
        Assert.Equal(imagePixels, quads.Aggregate(Union));
        Assert.Equal(imagePixels.Width * imagePixels.Height, quads.Sum(quad => quad.Width * quad.Height));
    }

    private static Rect[] Quads(DrawList list)
    {
        // Four vertices in a row form a quad, and the first and third are opposite corners.
        Vertex[] corners = list.Vertices.ToArray();
        return [.. corners.Chunk(4).Select(quad => new Rect(quad[0].Position, quad[2].Position - quad[0].Position))];
    }

    private static Rect Union(Rect first, Rect second)
    {
        Vector2 corner = Vector2.Min(first.Corner, second.Corner);
        return new Rect(corner, Vector2.Max(first.Corner + first.Size, second.Corner + second.Size) - corner);
    }

    private static Vector2 Round(Vector2 point) => new(MathF.Round(point.X), MathF.Round(point.Y));
}
