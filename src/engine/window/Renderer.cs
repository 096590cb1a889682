using Microsoft.Xna.Framework.Graphics;
using Factor = Microsoft.Xna.Framework.Graphics.Blend;
using Matrix = Microsoft.Xna.Framework.Matrix;
using Matrix3x2 = System.Numerics.Matrix3x2;
using Rectangle = Microsoft.Xna.Framework.Rectangle;
using Vector4 = Microsoft.Xna.Framework.Vector4;

namespace engine;

/// <summary>Draws a frame with the graphics device: the world, the light on it, what shines by itself, the screen.</summary>
internal sealed class Renderer(GraphicsDevice device) : IDisposable
{
    // Light is soft: a quarter of the pixels each way look the same and cost next to nothing.
    private const int LightShrink = 4;

    // What is fainter does not count to the shape of a mask.
    private const int HalfSeen = 127;

    private readonly TextureShelf _textures = new(device);
    private readonly QuadBuffer _quads = new(device);
    private readonly MaskStates _masks = new();
    private readonly SpriteEffect _plain = new(device);
    private readonly AlphaTestEffect _shape = new(device) { VertexColorEnabled = true, ReferenceAlpha = HalfSeen };

    private readonly RasterizerState _clipped = new() { CullMode = CullMode.None, ScissorTestEnable = true };
    private readonly BlendState _add = Mix(Factor.One, Factor.One);
    private readonly BlendState _multiply = Mix(Factor.DestinationColor, Factor.InverseSourceAlpha);
    private readonly BlendState _unseen = new() { ColorWriteChannels = ColorWriteChannels.None };

    private readonly DrawList _light = new();
    private RenderTarget2D? _lightMap;
    private Page? _lightPage;
    private Effect? _used;

    /// <summary>Draws to the window, or to <paramref name="target"/>.</summary>
    public void Draw(Frame frame, RenderTarget2D? target = null)
    {
        // The light map comes first: the device forgets what a target holds when it turns to another one.
        PrepareLight(frame);
        device.SetRenderTarget(target);
        device.Clear(ClearOptions.Target | ClearOptions.Stencil, ToVector(frame.Background), 1, 0);
        Draw(frame.World);
        Draw(_light);
        Draw(frame.AboveWorld);
        Draw(frame.Screen);
        _textures.DropFreed();
    }

    /// <summary>Draws aside, in the frame's own size, and keeps what it looks like.</summary>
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
        _lightMap?.Dispose();
        _textures.Dispose();
        _quads.Dispose();
        _masks.Dispose();
        _plain.Dispose();
        _shape.Dispose();
        _clipped.Dispose();
        _add.Dispose();
        _multiply.Dispose();
        _unseen.Dispose();
    }

    /// <summary>Leaves in <see cref="_light"/> what is to be multiplied over the world: nothing, a colour or the light map.</summary>
    private void PrepareLight(Frame frame)
    {
        _light.Clear();
        _light.Blend = Blend.Multiply;
        var window = new Rect(default, frame.Size);
        if (frame.Lights.Batches.Length > 0) _light.Quad(DrawLightMap(frame), Matrix3x2.Identity, window, Color.White);
        else if (frame.GlobalLight != Color.White) _light.Fill(window, Matrix3x2.Identity, frame.GlobalLight);
    }

    private Region DrawLightMap(Frame frame)
    {
        int width = Math.Max(1, (int)frame.Size.X / LightShrink), height = Math.Max(1, (int)frame.Size.Y / LightShrink);
        if (_lightMap is null || _lightPage is null || _lightMap.Width != width || _lightMap.Height != height)
        {
            _lightPage?.Free();
            _lightMap = new RenderTarget2D(device, width, height);
            _lightPage = new Page(width, height);
            _textures.Put(_lightPage, _lightMap);
        }
        device.SetRenderTarget(_lightMap);
        device.Clear(ClearOptions.Target, ToVector(frame.GlobalLight), 1, 0);
        Draw(frame.Lights, 1f / LightShrink);
        return new Region(_lightPage, new Rect(0, 0, width, height));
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
        _ => throw new ArgumentOutOfRangeException(nameof(blend), blend, "No such blend."),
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
