using Microsoft.Xna.Framework.Graphics;
using Factor = Microsoft.Xna.Framework.Graphics.Blend;
using Matrix = Microsoft.Xna.Framework.Matrix;
using Matrix3x2 = System.Numerics.Matrix3x2;
using Rectangle = Microsoft.Xna.Framework.Rectangle;
using Vector2 = System.Numerics.Vector2;
using Vector4 = Microsoft.Xna.Framework.Vector4;

namespace engine;

/// <summary>Draws a frame with the graphics device: first the world with its light, then the screens.</summary>
internal sealed class Renderer(GraphicsDevice device) : IDisposable
{
    // Light is soft, so that a quarter of the resolution looks the same and is much faster.
    private const float LightScale = 1 / 4f;

    // A blurred world needs less resolution, too. The number of lines is fixed, so that it is equally soft in windows of any
    // size.
    private const float BlurScale = 1 / 2f;
    private const float BlurLines = 360;

    // Shadows have slightly soft edges. This is their width, in pixels of the shadow map.
    private const float ShadowScale = 1 / 4f;
    private static readonly Vector2 s_shadowRim = new(1.5f, 0.75f);

    // Fainter pixels are not part of a mask's shape.
    private const int MinMaskAlpha = 127;

    private readonly GpuTextureCache _textures = new(device);
    private readonly QuadBuffer _quads = new(device);
    private readonly MaskStates _masks = new();
    private readonly SpriteEffect _plain = new(device);
    private readonly AlphaTestEffect _shape = new(device) { VertexColorEnabled = true, ReferenceAlpha = MinMaskAlpha };

    private readonly RasterizerState _clipped = new() { CullMode = CullMode.None, ScissorTestEnable = true };
    private readonly BlendState _add = Mix(Factor.One, Factor.One);
    private readonly BlendState _multiply = Mix(Factor.DestinationColor, Factor.InverseSourceAlpha);
    private readonly BlendState _shine = Mix(Factor.DestinationColor, Factor.One);
    private readonly BlendState _relight = Mix(Factor.DestinationColor, Factor.SourceColor);
    private readonly BlendState _unseen = new() { ColorWriteChannels = ColorWriteChannels.None };
    private readonly BlendState _erase = new()
    {
        ColorSourceBlend = Factor.Zero,
        ColorDestinationBlend = Factor.InverseSourceAlpha,
        AlphaSourceBlend = Factor.Zero,
        AlphaDestinationBlend = Factor.InverseSourceAlpha,
    };
    private readonly BlendState _subtract = new()
    {
        ColorBlendFunction = BlendFunction.ReverseSubtract,
        ColorSourceBlend = Factor.One,
        ColorDestinationBlend = Factor.One,
        AlphaBlendFunction = BlendFunction.ReverseSubtract,
        AlphaSourceBlend = Factor.One,
        AlphaDestinationBlend = Factor.One,
    };

    private readonly OffscreenTarget _light = new(device);
    private readonly OffscreenTarget _sunlit = new(device);
    private readonly OffscreenTarget _shadows = new(device);
    private readonly OffscreenTarget _world = new(device);
    private readonly OffscreenTarget _soft = new(device);
    private readonly OffscreenTarget _softer = new(device);
    private readonly DrawList _cover = new();
    private Effect? _used;

    /// <inheritdoc cref="GpuTextureCache.FillAhead"/>
    public void FillAhead(Queue<TexturePage> coming) => _textures.FillAhead(coming);

    /// <summary>Draws a frame to the window, or to <paramref name="target"/>.</summary>
    public void Draw(Frame frame, RenderTarget2D? target = null)
    {
        // The maps come first: the device loses the content of a target when it switches to another one.
        if (!frame.Lights.Batches.IsEmpty) DrawLight(frame);
        if (!frame.Shadows.Batches.IsEmpty) DrawShadows(frame);
        if (frame.Blur > 0) Blur(frame);

        device.SetRenderTarget(target);
        device.Clear(ClearOptions.Target | ClearOptions.Stencil, ToVector(frame.Background), 1, 0);
        if (frame.Blur < 1) DrawWorld(frame);
        if (frame.Blur > 0) Cover(_softer.Region, frame.Size, Blend.Normal, Color.White.Fade(frame.Blur));
        Draw(frame.Screen);
        _textures.DropFreed();
    }

    /// <summary>Draws a frame off-screen, in the frame's own size, and returns its pixels.</summary>
    public Snapshot Take(Frame frame)
    {
        int width = (int)frame.Size.X, height = (int)frame.Size.Y;
        using var target = new RenderTarget2D(device, width, height, mipMap: false, SurfaceFormat.Color, DepthFormat.Depth24Stencil8);
        Draw(frame, target);
        device.SetRenderTarget(null);
        byte[] pixels = new byte[width * height * 4];
        target.GetData(pixels);
        return new Snapshot(width, height, pixels);
    }

    public void Dispose()
    {
        _textures.Dispose();
        _quads.Dispose();
        _masks.Dispose();
        _plain.Dispose();
        _shape.Dispose();
        _clipped.Dispose();
        _add.Dispose();
        _multiply.Dispose();
        _shine.Dispose();
        _relight.Dispose();
        _unseen.Dispose();
        _erase.Dispose();
        _subtract.Dispose();
    }

    private void DrawWorld(Frame frame, float scale = 1)
    {
        Draw(frame.Ground, scale);
        if (!frame.Shadows.Batches.IsEmpty) Cover(_shadows.Region, frame.Size, Blend.Normal, frame.Shade, scale);
        Draw(frame.World, scale);
        if (!frame.Lights.Batches.IsEmpty) Cover(_light.Region, frame.Size, Blend.Relight, Color.White, scale);
        Draw(frame.AboveWorld, scale);
    }

    private void DrawLight(Frame frame)
    {
        _light.Begin(frame.Size * LightScale, frame.GlobalLight, _textures);
        Draw(frame.Lights, LightScale);
    }

    /// <summary>
    /// Draws the shadows into <see cref="_shadows"/>, in white, as the difference between full light and the sunlit area.
    /// Overlapping shadows get no darker.
    /// </summary>
    private void DrawShadows(Frame frame)
    {
        _sunlit.Begin(frame.Size * ShadowScale, Color.White, _textures);
        Draw(frame.Shadows, ShadowScale);
        _shadows.Begin(frame.Size * ShadowScale, Color.White, _textures);
        Spread(_sunlit, frame.Size, s_shadowRim, Blend.Subtract, ShadowScale);
    }

    /// <summary>Draws a blurred world into <see cref="_softer"/>.</summary>
    private void Blur(Frame frame)
    {
        _world.Begin(frame.Size * BlurScale, frame.Background, _textures);
        DrawWorld(frame, BlurScale);
        Soften(_world, _soft, frame.Size, reach: 0.5f);
        Soften(_soft, _softer, frame.Size, reach: 1);
    }

    /// <summary>Blurs a map: each pixel is the average of four around it.</summary>
    private void Soften(OffscreenTarget from, OffscreenTarget to, Vector2 window, float reach)
    {
        float scale = BlurLines / window.Y;
        to.Begin(window * scale, Color.Black, _textures);
        reach *= from.Region.Pixels.Height / BlurLines;
        Spread(from, window, new Vector2(reach), Blend.Add, scale);
    }

    /// <summary>Draws a map four times with a quarter of its strength, each time shifted towards another corner.</summary>
    private void Spread(OffscreenTarget from, Vector2 window, Vector2 reach, Blend blend, float scale)
    {
        _cover.Clear();
        _cover.Blend = blend;
        for (int i = 0; i < 4; i++)
        {
            Vector2 aside = new Vector2(i % 2 * 2 - 1, i / 2 * 2 - 1) * reach;
            Region seen = from.Region with { Pixels = new Rect(aside, from.Region.Pixels.Size) };
            _cover.Quad(seen, Matrix3x2.Identity, new Rect(default, window), Color.White.Fade(1 / 4f));
        }
        Draw(_cover, scale);
    }

    private void Cover(Region region, Vector2 window, Blend blend, Color color, float scale = 1)
    {
        _cover.Clear();
        _cover.Blend = blend;
        _cover.Quad(region, Matrix3x2.Identity, new Rect(default, window), color);
        Draw(_cover, scale);
    }

    private void Draw(DrawList list, float scale = 1)
    {
        if (list.Batches.Length == 0) return;

        _quads.Load(list.Vertices);
        Begin(scale);
        int masks = 0;
        foreach (ref readonly Batch batch in list.Batches)
        {
            if (batch.MaskStep == MaskStep.None) Use(_plain, StateOf(batch.Blend));
            else Use(_shape, _unseen);
            if (batch.MaskStep is MaskStep.Lay or MaskStep.Cut) masks++;
            device.DepthStencilState = masks > 0 ? _masks.Of(batch.MaskStep, batch.MaskDepth) : DepthStencilState.None;
            if (batch.MaskStep is MaskStep.Lift or MaskStep.Mend) masks--;

            device.ScissorRectangle = ClipOf(batch, scale);
            device.Textures[0] = _textures.Of(batch.Page);
            _quads.Draw(batch.FirstQuad, batch.QuadCount);
        }
    }

    private void Begin(float scale)
    {
        device.RasterizerState = _clipped;
        device.SamplerStates[0] = SamplerState.LinearClamp;
        _plain.TransformMatrix = Matrix.CreateScale(scale);
        _shape.Projection = Matrix.CreateOrthographicOffCenter(0, device.Viewport.Width / scale, device.Viewport.Height / scale, 0, 0, -1);
        _used = null;
    }

    private void Use(Effect effect, BlendState blend)
    {
        if (effect != _used) effect.CurrentTechnique.Passes[0].Apply();
        _used = effect;
        device.BlendState = blend;
    }

    private Rectangle ClipOf(in Batch batch, float scale)
    {
        Rectangle all = device.Viewport.Bounds;
        if (batch.Clip is not { } clip) return all;

        int left = (int)MathF.Round(clip.X * scale), top = (int)MathF.Round(clip.Y * scale);
        int right = (int)MathF.Round(clip.Right * scale), bottom = (int)MathF.Round(clip.Bottom * scale);
        return Rectangle.Intersect(all, new Rectangle(left, top, right - left, bottom - top));
    }

    private BlendState StateOf(Blend blend) => blend switch
    {
        Blend.Normal => BlendState.AlphaBlend,
        Blend.Add => _add,
        Blend.Multiply => _multiply,
        Blend.Shine => _shine,
        Blend.Relight => _relight,
        Blend.Erase => _erase,
        Blend.Subtract => _subtract,
        _ => throw new ArgumentOutOfRangeException(nameof(blend), blend, "Unknown blend mode."),
    };

    private static BlendState Mix(Factor source, Factor destination) => new()
    {
        ColorSourceBlend = source,
        ColorDestinationBlend = destination,
        AlphaSourceBlend = Factor.Zero,
        AlphaDestinationBlend = Factor.One,
    };

    private static Vector4 ToVector(Color color) => new(color.R, color.G, color.B, 1);
}
