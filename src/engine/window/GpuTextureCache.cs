using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace engine;

/// <summary>The textures of all pages. They are updated with the pixels that have been loaded for them.</summary>
internal sealed class GpuTextureCache(GraphicsDevice device) : IDisposable
{
    private const int MostPiecesAhead = 2;

    private readonly Dictionary<TexturePage, Texture2D> _textures = new() { [TexturePage.White] = WhitePixel(device) };
    private readonly List<TexturePage> _freed = [];
    private byte[] _rows = [];

    /// <summary>Returns the texture of a page, with all pixels that have been loaded so far.</summary>
    public Texture2D Of(TexturePage page)
    {
        Texture2D texture = Find(page);
        while (page.TryTake(out PagePatch patch)) Fill(texture, patch);
        return texture;
    }

    /// <summary>
    /// Uploads some pixels of pages that aren't drawn yet. To upload a whole picture at once would delay the frame in which it
    /// appears.
    /// </summary>
    public void FillAhead(Queue<TexturePage> coming)
    {
        for (int pieces = 0; pieces < MostPiecesAhead && coming.TryPeek(out TexturePage? page); pieces++)
        {
            if (!page.IsFreed && page.TryTake(out PagePatch patch)) Fill(Find(page), patch);
            else coming.Dequeue();
        }
    }

    /// <summary>Assigns a texture that was drawn by the renderer to a page.</summary>
    public void Put(TexturePage page, Texture2D texture) => _textures[page] = texture;

    public void DropFreed()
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

    private Texture2D Find(TexturePage page)
    {
        if (!_textures.TryGetValue(page, out Texture2D? texture))
        {
            _textures[page] = texture = new Texture2D(device, page.Width, page.Height);
        }
        return texture;
    }

    /// <summary>Uploads pixels. The device only accepts arrays, so they are copied through a small one.</summary>
    private void Fill(Texture2D texture, PagePatch patch)
    {
        int width = patch.Pixels.Width, bytes = 4 * width * patch.Rows;
        if (_rows.Length < bytes) _rows = new byte[bytes];
        patch.Pixels.Bytes.Slice(4 * width * patch.Row, bytes).CopyTo(_rows);
        texture.SetData(0, new Rectangle(patch.X, patch.Y + patch.Row, width, patch.Rows), _rows, 0, bytes);
        if (patch.IsLast) patch.Pixels.Dispose();
    }

    private static Texture2D WhitePixel(GraphicsDevice device)
    {
        var texture = new Texture2D(device, 1, 1);
        texture.SetData([uint.MaxValue]);
        return texture;
    }
}
