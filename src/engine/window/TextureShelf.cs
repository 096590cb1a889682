using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace engine;

/// <summary>The textures of the pages, each kept up to date with the pixels that have come for it.</summary>
internal sealed class TextureShelf(GraphicsDevice device) : IDisposable
{
    private readonly Dictionary<Page, Texture2D> _textures = new() { [Page.White] = WhitePixel(device) };
    private readonly List<Page> _freed = [];
    private readonly byte[] _rows = new byte[1 << 20];

    /// <summary>The texture of this page, with all pixels that have come up to now.</summary>
    public Texture2D Of(Page page)
    {
        if (!_textures.TryGetValue(page, out Texture2D? texture))
        {
            _textures[page] = texture = new Texture2D(device, page.Width, page.Height);
        }
        while (page.TryTake(out PagePatch patch)) Fill(texture, patch);
        return texture;
    }

    /// <summary>Lets a drawn texture stand for a page.</summary>
    public void Put(Page page, Texture2D texture) => _textures[page] = texture;

    public void DropFreed()
    {
        foreach ((Page page, _) in _textures)
        {
            if (page.IsFreed) _freed.Add(page);
        }
        foreach (Page page in _freed)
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

    /// <summary>The device takes arrays only: so the pixels go through a small one, some rows at a time.</summary>
    private void Fill(Texture2D texture, PagePatch patch)
    {
        using Pixels pixels = patch.Pixels;
        int row = 4 * pixels.Width, most = _rows.Length / row;
        for (int y = 0; y < pixels.Height; y += most)
        {
            int count = Math.Min(most, pixels.Height - y);
            pixels.Bytes.Slice(y * row, count * row).CopyTo(_rows);
            texture.SetData(0, new Rectangle(patch.X, patch.Y + y, pixels.Width, count), _rows, 0, count * row);
        }
    }

    private static Texture2D WhitePixel(GraphicsDevice device)
    {
        var texture = new Texture2D(device, 1, 1);
        texture.SetData([uint.MaxValue]);
        return texture;
    }
}
