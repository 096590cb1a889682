/*
 * Paints draw lists in software onto a coarse grid of samples, so that a caller can compare two
 * consecutive frames. Capture swaps the two colour arrays, then draws the lists in the given
 * order, each quad over what is already there. On the way, textures are brought up to date from
 * the patches of their pages, and a stencil decides which samples a mask lets through. Sample
 * indices run row by row, as y * Width + x, and are valid only after a Capture.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace shared;

/// <summary>
/// Samples the colours of draw lists at the resolution of a thumbnail, and keeps those of the previous frame. Several instances must share
/// their textures, because each pixel is delivered only once.
/// </summary>
public sealed class FrameSampler(Dictionary<TexturePage, uint[]> textures)
{
    // Distance between two samples, in pixels of the window.
    private const int SampleDistance = 16;

    // Colour difference from which a change is sudden. Fades take smaller steps.
    private const float SuddenChange = 0.2f;

    /// <summary>
    /// For each sample, how many masks it lies in, or the bitwise complement of that number inside
    /// a cut-out.
    /// </summary>
    private int[] _stencil = [];

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>The colour of each sample. Its alpha tells how much of the content below is hidden.</summary>
    public Vector4[] Colors { get; private set; } = [];
    public Vector4[] PreviousColors { get; private set; } = [];

    public void Capture(Vector2 windowSize, params ReadOnlySpan<DrawList> lists)
    {
        (PreviousColors, Colors) = (Colors, PreviousColors); // reuses the older array
        // The division drops an incomplete cell: a width of 1366 gives 85 samples, the last one at
        // pixel 1344.
        Width = (int)windowSize.X / SampleDistance;
        Height = (int)windowSize.Y / SampleDistance;
        if (Colors.Length != Width * Height)
        {
            Colors = new Vector4[Width * Height];
            _stencil = new int[Width * Height];
        }
        Array.Fill(Colors, new Vector4(0.5f, 0.5f, 0.5f, 0));
        foreach (DrawList list in lists) Draw(list);
        // On the first capture or after a resize there is nothing to compare with. The copy makes
        // HasChanged false everywhere and keeps its index inside both arrays.
        if (PreviousColors.Length != Colors.Length) PreviousColors = [.. Colors];
    }

    public bool HasChanged(int index) => ColorDistance(PreviousColors[index], Colors[index]) > SuddenChange;

    /// <summary>
    /// Takes the largest difference of the three colour channels, without alpha: (0.5, 0.5, 0.5)
    /// and (0.5, 0.8, 0.4) are 0.3 apart.
    /// </summary>
    public static float ColorDistance(Vector4 first, Vector4 second)
    {
        Vector4 difference = Vector4.Abs(first - second);
        return MathF.Max(difference.X, MathF.Max(difference.Y, difference.Z));
    }

    private void Draw(DrawList list)
    {
        // Masks don't carry over from one list to the next.
        Array.Clear(_stencil);
        foreach (ref readonly Batch batch in list.Batches)
        {
            uint[] texture = GetTexture(batch.Page);
            for (int quad = batch.FirstQuad; quad < batch.EndQuad; quad++) Draw(list.Vertices.Slice(quad * 4, 4), batch, texture);
        }
    }

    private void Draw(ReadOnlySpan<Vertex> corners, in Batch batch, uint[] texture)
    {
        Vector2 start = corners[0].Position, across = corners[1].Position - start, down = corners[3].Position - start;
        // Negative components of the two edges extend the box to the left or upwards, so rotated
        // and mirrored quads are covered, too.
        Vector2 min = start + Vector2.Min(across, default) + Vector2.Min(down, default);
        Vector2 max = start + Vector2.Max(across, default) + Vector2.Max(down, default);
        if (batch.Clip is { } clip) (min, max) = (Vector2.Max(min, clip.Corner), Vector2.Min(max, clip.Corner + clip.Size));
        Vector2 firstSample = Vector2.Max(min / SampleDistance, default);
        Vector2 endSample = Vector2.Min(max / SampleDistance, new Vector2(Width, Height));
        // Maps a window position to fractions of the quad, 0 to 1 along each edge. A quad without
        // area has no inverse and paints nothing.
        if (!Matrix3x2.Invert(new Matrix3x2(across.X, across.Y, down.X, down.Y, start.X, start.Y), out Matrix3x2 toQuad)) return;

        var pageSize = new Vector2(batch.Page.Width, batch.Page.Height);
        Vector2 textureCorner = corners[0].TextureCoordinates * pageSize;
        Vector2 textureSize = corners[2].TextureCoordinates * pageSize - textureCorner;
        Vector4 color = Unpack(corners[0].Color);
        // A quad from pixel 40 to 96 spans samples 2.5 to 6, so 3, 4 and 5 are painted. The end is
        // exclusive, which leaves sample 6 to an adjoining quad.
        for (int y = (int)MathF.Ceiling(firstSample.Y); y < endSample.Y; y++)
        {
            for (int x = (int)MathF.Ceiling(firstSample.X); x < endSample.X; x++)
            {
                Vector2 quadPosition = Vector2.Transform(new Vector2(x, y) * SampleDistance, toQuad);
                if (quadPosition.X is < 0 or > 1 || quadPosition.Y is < 0 or > 1) continue; // outside the rotated quad

                // A texture coordinate of exactly 1 would otherwise read beyond the page.
                Vector2 texel = Vector2.Clamp(textureCorner + textureSize * quadPosition, default, pageSize - Vector2.One);
                Vector4 pixel = Unpack(texture[(int)texel.Y * batch.Page.Width + (int)texel.X]) * color;
                int i = y * Width + x;
                if (PassesMask(batch, pixel.W, ref _stencil[i])) Colors[i] = BlendColors(batch.Blend, pixel, Colors[i]);
            }
        }
    }

    /// <summary>
    /// Applies the waiting patches before the page is read. Taking them empties the queue, so the
    /// result has to stay in the shared dictionary.
    /// </summary>
    private uint[] GetTexture(TexturePage page)
    {
        if (!textures.TryGetValue(page, out uint[]? texture)) textures[page] = texture = new uint[page.Width * page.Height];
        if (page == TexturePage.White) texture[0] = uint.MaxValue; // another sampler may have taken its pixel
        while (page.TryTake(out PagePatch patch))
        {
            ReadOnlySpan<uint> pixels = MemoryMarshal.Cast<byte, uint>(patch.Pixels.Bytes);
            for (int row = patch.Row; row < patch.Row + patch.Rows; row++)
            {
                // Row counts within the patch's image, whose row 0 belongs at Y: with Y = 100, row
                // 8 lands in row 108 of the page.
                pixels.Slice(row * patch.Pixels.Width, patch.Pixels.Width).CopyTo(texture.AsSpan((patch.Y + row) * page.Width + patch.X));
            }
            if (patch.IsLast) patch.Pixels.Dispose();
        }
        return texture;
    }

    /// <summary>Whether the pixel is visible. Pixels of a mask shape aren't, but change the mask.</summary>
    private static bool PassesMask(in Batch batch, float opacity, ref int stencil)
    {
        // With depth 1, AddMask raises a sample from 1 to 2, content of depth 2 shows only there,
        // and RemoveMask expects 2 and restores 1. A cut-out turns 1 into -2, which hides content
        // of depth 1 until RemoveCutOut turns it back.
        int expected = batch.MaskStep switch
        {
            MaskStep.RemoveMask => batch.MaskDepth + 1,
            MaskStep.RemoveCutOut => ~batch.MaskDepth,
            _ => batch.MaskDepth,
        };
        if (stencil != expected || batch.MaskStep == MaskStep.None) return stencil == expected;

        if (opacity > 0.5f)
        {
            stencil = batch.MaskStep switch
            {
                MaskStep.AddMask => stencil + 1,
                MaskStep.RemoveMask => stencil - 1,
                _ => ~stencil, // a cut-out
            };
        }
        return false;
    }

    /// <summary>
    /// Colours count as already multiplied by their alpha, so the upper one is added unscaled.
    /// Multiply leaves the alpha below as it was.
    /// </summary>
    private static Vector4 BlendColors(Blend blend, Vector4 color, Vector4 below) => blend switch
    {
        Blend.Normal => color + below * (1 - color.W),
        Blend.Multiply => color * below + below * (1 - color.W),
        _ => color + below,
    };

    /// <summary>
    /// The lowest byte becomes X and the highest W: 0x80FF0000 gives (0, 0, 1, 0.5).
    /// </summary>
    private static Vector4 Unpack(uint color) => new Vector4(color & 255, color >> 8 & 255, color >> 16 & 255, color >> 24) / 255;
}
