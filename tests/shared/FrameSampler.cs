using System.Numerics;
using System.Runtime.InteropServices;

namespace engine.tests;

/// <summary>
/// Samples the colors of draw lists at the resolution of a thumbnail, and keeps those of the previous frame. Several instances must share
/// their textures, because each pixel is delivered only once.
/// </summary>
public sealed class Glance(Dictionary<TexturePage, uint[]> textures)
{
    // Distance between two samples, in pixels of the window.
    private const int Gap = 16;

    // Color difference from which a change is sudden. Fades take smaller steps.
    private const float Sudden = 0.2f;

    private int[] _masks = [];

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>The color of each sample. Its alpha tells how much of the content below is hidden.</summary>
    public Vector4[] Now { get; private set; } = [];
    public Vector4[] Before { get; private set; } = [];

    public void Look(Vector2 window, params ReadOnlySpan<DrawList> lists)
    {
        (Before, Now) = (Now, Before);
        (Width, Height) = ((int)window.X / Gap, (int)window.Y / Gap);
        if (Now.Length != Width * Height) (Now, _masks) = (new Vector4[Width * Height], new int[Width * Height]);
        Array.Fill(Now, new Vector4(0.5f, 0.5f, 0.5f, 0));
        foreach (DrawList list in lists) Draw(list);
        if (Before.Length != Now.Length) Before = [.. Now];
    }

    public bool HasChanged(int point) => Distance(Before[point], Now[point]) > Sudden;

    public static float Distance(Vector4 one, Vector4 other)
    {
        Vector4 apart = Vector4.Abs(one - other);
        return MathF.Max(apart.X, MathF.Max(apart.Y, apart.Z));
    }

    private void Draw(DrawList list)
    {
        Array.Clear(_masks);
        foreach (ref readonly Batch batch in list.Batches)
        {
            uint[] texture = TextureOf(batch.Page);
            for (int quad = batch.FirstQuad; quad < batch.EndQuad; quad++) Draw(list.Vertices.Slice(quad * 4, 4), batch, texture);
        }
    }

    private void Draw(ReadOnlySpan<Vertex> corners, in Batch batch, uint[] texture)
    {
        Vector2 start = corners[0].Position, across = corners[1].Position - start, down = corners[3].Position - start;
        Vector2 least = start + Vector2.Min(across, default) + Vector2.Min(down, default);
        Vector2 most = start + Vector2.Max(across, default) + Vector2.Max(down, default);
        if (batch.Clip is { } clip) (least, most) = (Vector2.Max(least, clip.Corner), Vector2.Min(most, clip.Corner + clip.Size));
        Vector2 from = Vector2.Max(least / Gap, default), to = Vector2.Min(most / Gap, new Vector2(Width, Height));
        if (!Matrix3x2.Invert(new Matrix3x2(across.X, across.Y, down.X, down.Y, start.X, start.Y), out Matrix3x2 toQuad)) return;

        var page = new Vector2(batch.Page.Width, batch.Page.Height);
        Vector2 corner = corners[0].Texture * page, size = corners[2].Texture * page - corner;
        Vector4 color = Unpack(corners[0].Color);
        for (int y = (int)MathF.Ceiling(from.Y); y < to.Y; y++)
        {
            for (int x = (int)MathF.Ceiling(from.X); x < to.X; x++)
            {
                Vector2 at = Vector2.Transform(new Vector2(x, y) * Gap, toQuad);
                if (at.X is < 0 or > 1 || at.Y is < 0 or > 1) continue; // outside the rotated quad

                Vector2 texel = Vector2.Clamp(corner + size * at, default, page - Vector2.One);
                Vector4 seen = Unpack(texture[(int)texel.Y * batch.Page.Width + (int)texel.X]) * color;
                int i = y * Width + x;
                if (Passes(batch, seen.W, ref _masks[i])) Now[i] = Mix(batch.Blend, seen, Now[i]);
            }
        }
    }

    private uint[] TextureOf(TexturePage page)
    {
        if (!textures.TryGetValue(page, out uint[]? texture)) textures[page] = texture = new uint[page.Width * page.Height];
        if (page == TexturePage.White) texture[0] = uint.MaxValue; // another sampler may have taken its pixel
        while (page.TryTake(out PagePatch patch))
        {
            ReadOnlySpan<uint> pixels = MemoryMarshal.Cast<byte, uint>(patch.Pixels.Bytes);
            for (int row = patch.Row; row < patch.Row + patch.Rows; row++)
            {
                pixels.Slice(row * patch.Pixels.Width, patch.Pixels.Width).CopyTo(texture.AsSpan((patch.Y + row) * page.Width + patch.X));
            }
            if (patch.IsLast) patch.Pixels.Dispose();
        }
        return texture;
    }

    /// <summary>Whether the pixel is visible. Pixels of a mask shape aren't, but change the mask.</summary>
    private static bool Passes(in Batch batch, float opacity, ref int masks)
    {
        int open = batch.MaskStep switch
        {
            MaskStep.Lift => batch.MaskDepth + 1,
            MaskStep.Mend => ~batch.MaskDepth,
            _ => batch.MaskDepth,
        };
        if (masks != open || batch.MaskStep == MaskStep.None) return masks == open;

        if (opacity > 0.5f) masks = batch.MaskStep == MaskStep.Lay ? masks + 1 : open == batch.MaskDepth + 1 ? masks - 1 : ~masks;
        return false;
    }

    private static Vector4 Mix(Blend blend, Vector4 color, Vector4 below) => blend switch
    {
        Blend.Normal => color + below * (1 - color.W),
        Blend.Multiply => color * below + below * (1 - color.W),
        _ => color + below,
    };

    private static Vector4 Unpack(uint color) => new Vector4(color & 255, color >> 8 & 255, color >> 16 & 255, color >> 24) / 255;
}
