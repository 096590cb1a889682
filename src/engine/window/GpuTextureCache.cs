using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace engine;

/// <summary>The textures of all pages. They are updated with the pixels that have been loaded for them.</summary>
internal sealed class GpuTextureCache(GraphicsDevice device) : IDisposable
{
    private const int MaxPatchesAheadPerFrame = 2;

    private readonly Dictionary<TexturePage, Texture2D> _textures = new() { [TexturePage.White] = CreateWhitePixel(device) };
    private readonly List<TexturePage> _freed = [];
    private byte[] _uploadBuffer = [];

    /// <summary>Returns the texture of a page, with all pixels that have been loaded so far.</summary>
    public Texture2D GetTexture(TexturePage page)
    {
        Texture2D texture = GetOrCreate(page);
        while (page.TryTake(out PagePatch patch)) Upload(texture, patch);
        return texture;
    }

    /// <summary>
    /// Uploads some pixels of pages that aren't drawn yet. To upload a whole picture at once would delay the frame in which it
    /// appears.
    /// </summary>
    public void UploadAhead(Queue<TexturePage> pages)
    {
        for (int patches = 0; patches < MaxPatchesAheadPerFrame && pages.TryPeek(out TexturePage? page); patches++)
        {
            if (!page.IsFreed && page.TryTake(out PagePatch patch)) Upload(GetOrCreate(page), patch);
            else pages.Dequeue();
        }
    }

    /// <summary>Assigns a texture that was drawn by the renderer to a page.</summary>
    public void Assign(TexturePage page, Texture2D texture) => _textures[page] = texture;

    public void DisposeFreed()
    {
        foreach ((TexturePage page, _) in _textures)
        {
            if (page.IsFreed) _freed.Add(page);
        }
        foreach (TexturePage page in _freed)
        {
            _textures.Remove(page, out Texture2D? texture);
            texture?.Dispose();
        }
        _freed.Clear();
    }

    public void Dispose()
    {
        foreach (Texture2D texture in _textures.Values) texture.Dispose();
        _textures.Clear();
    }

    private Texture2D GetOrCreate(TexturePage page)
    {
        if (!_textures.TryGetValue(page, out Texture2D? texture))
        {
            _textures[page] = texture = new Texture2D(device, page.Width, page.Height);
        }
        return texture;
    }

    /// <summary>Uploads pixels. The device only accepts arrays, so they are copied through a small one.</summary>
    private void Upload(Texture2D texture, PagePatch patch)
    {
        int width = patch.Pixels.Width, bytes = 4 * width * patch.Rows;
        if (_uploadBuffer.Length < bytes) _uploadBuffer = new byte[bytes];
        patch.Pixels.Bytes.Slice(4 * width * patch.Row, bytes).CopyTo(_uploadBuffer);
        var target = new Rectangle(patch.X, patch.Y + patch.Row, width, patch.Rows);
        texture.SetData(level: 0, target, _uploadBuffer, startIndex: 0, elementCount: bytes);
        if (patch.IsLast) patch.Pixels.Dispose();
    }

    private static Texture2D CreateWhitePixel(GraphicsDevice device)
    {
        var texture = new Texture2D(device, 1, 1);
        texture.SetData([uint.MaxValue]);
        return texture;
    }
}
