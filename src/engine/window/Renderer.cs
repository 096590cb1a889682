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
    // Resolution relative to the window. Light and shadows are soft, so a quarter looks the same and is much faster.
    private const float LightScale = 1 / 4f, ShadowScale = 1 / 4f;

    // Resolution, relative to the window, at which the world is drawn before it is blurred.
    private const float BlurScale = 1 / 2f;

    // Height of the blurred picture in pixels. Fixed, so that it is equally soft in windows of any size.
    private const float BlurLines = 360;

    // Width of the slightly soft edges of shadows, in pixels of the shadow map.
    private static readonly Vector2 s_shadowEdge = new(1.5f, 0.75f);

    private static readonly Vector2[] s_corners = [new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];

    // Pixels up to this alpha, of 255, are not part of a mask's shape.
    private const int MaxIgnoredMaskAlpha = 127;

    private readonly GpuTextureCache _textures = new(device);
    private readonly QuadBuffer _quads = new(device);
    private readonly MaskStates _masks = new();
    private readonly SpriteEffect _quadEffect = new(device);
    private readonly AlphaTestEffect _maskEffect = new(device) { VertexColorEnabled = true, ReferenceAlpha = MaxIgnoredMaskAlpha };

    private readonly RasterizerState _rasterizerState = new() { CullMode = CullMode.None, ScissorTestEnable = true };
    private readonly BlendState _addBlend = CreateBlend(Factor.One, Factor.One);
    private readonly BlendState _multiplyBlend = CreateBlend(Factor.DestinationColor, Factor.InverseSourceAlpha);
    private readonly BlendState _shineBlend = CreateBlend(Factor.DestinationColor, Factor.One);
    private readonly BlendState _relightBlend = CreateBlend(Factor.DestinationColor, Factor.SourceColor);
    private readonly BlendState _invisibleBlend = new() { ColorWriteChannels = ColorWriteChannels.None };
    private readonly BlendState _eraseBlend = new()
    {
        ColorSourceBlend = Factor.Zero,
        ColorDestinationBlend = Factor.InverseSourceAlpha,
        AlphaSourceBlend = Factor.Zero,
        AlphaDestinationBlend = Factor.InverseSourceAlpha,
    };
    private readonly BlendState _subtractBlend = new()
    {
        ColorBlendFunction = BlendFunction.ReverseSubtract,
        ColorSourceBlend = Factor.One,
        ColorDestinationBlend = Factor.One,
        AlphaBlendFunction = BlendFunction.ReverseSubtract,
        AlphaSourceBlend = Factor.One,
        AlphaDestinationBlend = Factor.One,
    };

    private readonly OffscreenTarget _lightMap = new(device);
    private readonly OffscreenTarget _sunlitMap = new(device);
    private readonly OffscreenTarget _shadowMap = new(device);
    private readonly OffscreenTarget _worldMap = new(device);
    private readonly OffscreenTarget _halfBlurredMap = new(device);
    private readonly OffscreenTarget _blurredMap = new(device);
    private readonly DrawList _fullScreenList = new();
    private Effect? _activeEffect;

    /// <inheritdoc cref="GpuTextureCache.UploadAhead"/>
    public void UploadAhead(Queue<TexturePage> pages) => _textures.UploadAhead(pages);

    /// <summary>Draws a frame to the window, or to <paramref name="target"/>.</summary>
    public void Draw(Frame frame, RenderTarget2D? target = null)
    {
        // The maps come first: the device loses the content of a target when it switches to another one.
        if (!frame.Lights.Batches.IsEmpty) DrawLight(frame);
        if (!frame.Shadows.Batches.IsEmpty) DrawShadows(frame);
        if (frame.Blur > 0) DrawBlurredWorld(frame);

        device.SetRenderTarget(target);
        device.Clear(ClearOptions.Target | ClearOptions.Stencil, ToVector(frame.Background), depth: 1, stencil: 0);
        if (frame.Blur < 1) DrawWorld(frame);
        if (frame.Blur > 0) DrawFullScreen(_blurredMap.Region, frame.Size, Blend.Normal, Color.White.Fade(frame.Blur));
        DrawList(frame.Screen);
        _textures.DisposeFreed();
    }

    /// <summary>Draws a frame off-screen, in the frame's own size, and returns its pixels.</summary>
    public Snapshot Capture(Frame frame)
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
        _quadEffect.Dispose();
        _maskEffect.Dispose();
        _rasterizerState.Dispose();
        _addBlend.Dispose();
        _multiplyBlend.Dispose();
        _shineBlend.Dispose();
        _relightBlend.Dispose();
        _invisibleBlend.Dispose();
        _eraseBlend.Dispose();
        _subtractBlend.Dispose();
    }

    private void DrawWorld(Frame frame, float scale = 1)
    {
        DrawList(frame.Ground, scale);
        if (!frame.Shadows.Batches.IsEmpty) DrawFullScreen(_shadowMap.Region, frame.Size, Blend.Normal, frame.ShadowColor, scale);
        DrawList(frame.World, scale);
        if (!frame.Lights.Batches.IsEmpty) DrawFullScreen(_lightMap.Region, frame.Size, Blend.Relight, Color.White, scale);
        DrawList(frame.AboveWorld, scale);
    }

    private void DrawLight(Frame frame)
    {
        _lightMap.Begin(frame.Size * LightScale, frame.GlobalLight, _textures);
        DrawList(frame.Lights, LightScale);
    }

    /// <summary>
    /// Draws the shadows into <see cref="_shadowMap"/>, in white, as the difference between full light and the sunlit area.
    /// Overlapping shadows get no darker.
    /// </summary>
    private void DrawShadows(Frame frame)
    {
        _sunlitMap.Begin(frame.Size * ShadowScale, Color.White, _textures);
        DrawList(frame.Shadows, ShadowScale);
        _shadowMap.Begin(frame.Size * ShadowScale, Color.White, _textures);
        DrawShiftedCopies(_sunlitMap, frame.Size, s_shadowEdge, Blend.Subtract, ShadowScale);
    }

    /// <summary>Draws a blurred world into <see cref="_blurredMap"/>.</summary>
    private void DrawBlurredWorld(Frame frame)
    {
        _worldMap.Begin(frame.Size * BlurScale, frame.Background, _textures);
        DrawWorld(frame, BlurScale);
        BlurMap(_worldMap, _halfBlurredMap, frame.Size, distance: 0.5f);
        BlurMap(_halfBlurredMap, _blurredMap, frame.Size, distance: 1);
    }

    /// <summary>Blurs a map: each pixel is the average of four around it.</summary>
    private void BlurMap(OffscreenTarget from, OffscreenTarget to, Vector2 windowSize, float distance)
    {
        float scale = BlurLines / windowSize.Y;
        to.Begin(windowSize * scale, Color.Black, _textures);
        distance *= from.Region.Pixels.Height / BlurLines;
        DrawShiftedCopies(from, windowSize, new Vector2(distance), Blend.Add, scale);
    }

    /// <summary>Draws a map four times with a quarter of its strength, each time shifted towards another corner.</summary>
    private void DrawShiftedCopies(OffscreenTarget from, Vector2 windowSize, Vector2 distance, Blend blend, float scale)
    {
        _fullScreenList.Clear();
        _fullScreenList.Blend = blend;
        foreach (Vector2 corner in s_corners)
        {
            Region shifted = from.Region with { Pixels = new Rect(corner * distance, from.Region.Pixels.Size) };
            _fullScreenList.AddQuad(shifted, Matrix3x2.Identity, new Rect(default, windowSize), Color.White.Fade(1 / 4f));
        }
        DrawList(_fullScreenList, scale);
    }

    private void DrawFullScreen(Region region, Vector2 windowSize, Blend blend, Color color, float scale = 1)
    {
        _fullScreenList.Clear();
        _fullScreenList.Blend = blend;
        _fullScreenList.AddQuad(region, Matrix3x2.Identity, new Rect(default, windowSize), color);
        DrawList(_fullScreenList, scale);
    }

    /// <summary>Draws a list to the current target.</summary>
    /// <param name="list">Positions in it are in window pixels.</param>
    /// <param name="scale">Size of the target relative to the window.</param>
    private void DrawList(DrawList list, float scale = 1)
    {
        if (list.Batches.Length == 0) return;

        _quads.Load(list.Vertices);
        SetUpDevice(scale);
        int activeMasks = 0;
        foreach (ref readonly Batch batch in list.Batches)
        {
            if (batch.MaskStep == MaskStep.None) SetEffect(_quadEffect, StateOf(batch.Blend));
            else SetEffect(_maskEffect, _invisibleBlend);
            if (batch.MaskStep is MaskStep.AddMask or MaskStep.AddCutOut) activeMasks++;
            device.DepthStencilState = activeMasks > 0 ? _masks.GetState(batch.MaskStep, batch.MaskDepth) : DepthStencilState.None;
            if (batch.MaskStep is MaskStep.RemoveMask or MaskStep.RemoveCutOut) activeMasks--;

            device.ScissorRectangle = ClipOf(batch, scale);
            device.Textures[0] = _textures.GetTexture(batch.Page);
            _quads.Draw(batch.FirstQuad, batch.QuadCount);
        }
    }

    private void SetUpDevice(float scale)
    {
        device.RasterizerState = _rasterizerState;
        device.SamplerStates[0] = SamplerState.LinearClamp;
        _quadEffect.TransformMatrix = Matrix.CreateScale(scale);
        _maskEffect.Projection = Matrix.CreateOrthographicOffCenter(left: 0, right: device.Viewport.Width / scale,
            bottom: device.Viewport.Height / scale, top: 0, zNearPlane: 0, zFarPlane: -1);
        _activeEffect = null;
    }

    private void SetEffect(Effect effect, BlendState blend)
    {
        if (effect != _activeEffect) effect.CurrentTechnique.Passes[0].Apply();
        _activeEffect = effect;
        device.BlendState = blend;
    }

    private Rectangle ClipOf(in Batch batch, float scale)
    {
        Rectangle viewport = device.Viewport.Bounds;
        if (batch.Clip is not { } clip) return viewport;

        int left = (int)MathF.Round(clip.X * scale), top = (int)MathF.Round(clip.Y * scale);
        int right = (int)MathF.Round(clip.Right * scale), bottom = (int)MathF.Round(clip.Bottom * scale);
        return Rectangle.Intersect(viewport, new Rectangle(left, top, right - left, bottom - top));
    }

    private BlendState StateOf(Blend blend) => blend switch
    {
        Blend.Normal => BlendState.AlphaBlend,
        Blend.Add => _addBlend,
        Blend.Multiply => _multiplyBlend,
        Blend.Shine => _shineBlend,
        Blend.Relight => _relightBlend,
        Blend.Erase => _eraseBlend,
        Blend.Subtract => _subtractBlend,
        _ => throw new ArgumentOutOfRangeException(nameof(blend), blend, "Unknown blend mode."),
    };

    private static BlendState CreateBlend(Factor source, Factor destination) => new()
    {
        ColorSourceBlend = source,
        ColorDestinationBlend = destination,
        AlphaSourceBlend = Factor.Zero,
        AlphaDestinationBlend = Factor.One,
    };

    private static Vector4 ToVector(Color color) => new(color.R, color.G, color.B, 1);
}
