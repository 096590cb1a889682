using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;
using Vector4 = Microsoft.Xna.Framework.Vector4;

namespace engine;

/// <summary>A texture that the renderer draws into, smaller than the window, and then stretches over the window.</summary>
internal sealed class OffscreenTarget(GraphicsDevice device)
{
    public Region Region { get; private set; }

    /// <summary>Makes the texture the render target, with this size and background.</summary>
    public void Begin(Vector2 size, Color background, GpuTextureCache textures)
    {
        var bounds = new Rect(default, new Vector2(MathF.Max(1, MathF.Floor(size.X)), MathF.Max(1, MathF.Floor(size.Y))));
        if (Region.Pixels != bounds) Resize(bounds, textures);
        device.SetRenderTarget((RenderTarget2D)textures.GetTexture(Region.Page));
        var color = new Vector4(background.R, background.G, background.B, background.A);
        device.Clear(ClearOptions.Target | ClearOptions.Stencil, color, depth: 1, stencil: 0);
    }

    private void Resize(Rect bounds, GpuTextureCache textures)
    {
        if (Region != default) Region.Page.Free();
        int width = (int)bounds.Width, height = (int)bounds.Height;
        var target = new RenderTarget2D(device, width, height, mipMap: false, SurfaceFormat.Color, DepthFormat.Depth24Stencil8);
        Region = new Region(new TexturePage(width, height), bounds);
        textures.Assign(Region.Page, target);
    }
}
