using System.Numerics;
using System.Runtime.InteropServices;

namespace engine;

public enum Blend
{
    Normal,

    /// <summary>Light upon light.</summary>
    Add,

    /// <summary>Darkens and tints what lies below.</summary>
    Multiply,

    /// <summary>Brightens what lies below as the sun does: what is dark stays dark.</summary>
    Shine,

    /// <summary>Darkens, tints or brightens what lies below: half of white leaves it as it is.</summary>
    Relight,

    /// <summary>Takes its shape out of what lies below, whatever its colours.</summary>
    Erase,

    /// <summary>Takes its colours away from what lies below.</summary>
    Subtract,
}

/// <summary>A corner of a quad: where on the window, where on the page (0 to 1), and its colour multiplied with alpha.</summary>
public readonly record struct Vertex(Vector2 Position, Vector2 Texture, uint Color);

/// <summary>Whether a batch is seen, or is the shape of a mask or a cut-out that begins or ends.</summary>
public enum MaskStep { None, Lay, Lift, Cut, Mend }

/// <summary>
/// Neighbouring quads that the renderer can draw in one go. They show inside the clip, where as many masks lie on a
/// pixel as the mask depth says and no cut-out is open. The shape of a mask has the depth of what lies around it.
/// </summary>
public readonly record struct Batch(Page Page, Blend Blend, Rect? Clip, int MaskDepth, MaskStep MaskStep, int FirstQuad, int QuadCount)
{
    public int EndQuad => FirstQuad + QuadCount;
}

/// <summary>
/// What is to be drawn, in order, in window pixels. Filled anew every frame; it grows once and then allocates nothing.
/// </summary>
public sealed class DrawList
{
    private readonly List<Vertex> _vertices = new(capacity: 2048); // a busy street
    private readonly List<Batch> _batches = [];
    private readonly Stack<Rect?> _clips = new();
    private readonly Stack<(int FirstBatch, int EndBatch, bool IsCutOut)> _masks = new();
    private Rect? _clip;
    private int _maskDepth;
    private MaskStep _maskStep;
    private int _closedBatches;

    /// <summary>Four for each quad: upper left, upper right, lower right, lower left.</summary>
    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public int QuadCount => _vertices.Count / 4;
    public ReadOnlySpan<Batch> Batches => CollectionsMarshal.AsSpan(_batches);

    /// <summary>How the next quads mix with what lies below.</summary>
    public Blend Blend { get; set; }

    /// <summary>A picture that is to be seen has no pixels yet.</summary>
    internal bool HasHole { get; private set; }

    /// <summary>A picture of this colour would lie here.</summary>
    internal void LeaveHole(Color color) => HasHole |= color.A > 0;

    public void Clear()
    {
        _vertices.Clear();
        _batches.Clear();
        _clips.Clear();
        _masks.Clear();
        _clip = null;
        _maskDepth = 0;
        _maskStep = MaskStep.None;
        _closedBatches = 0;
        Blend = Blend.Normal;
        HasHole = false;
    }

    /// <summary>Draws a part of a page into <paramref name="place"/>, which <paramref name="toPixels"/> moves to the window.</summary>
    public void Quad(in Region region, in Matrix3x2 toPixels, Rect place, Color color)
    {
        var texel = new Vector2(1f / region.Page.Width, 1f / region.Page.Height);
        Vector2 from = region.Pixels.Corner * texel, to = (region.Pixels.Corner + region.Pixels.Size) * texel;
        uint bits = Pack(color);

        Join(region.Page);
        _vertices.Add(new Vertex(Vector2.Transform(place.Corner, toPixels), from, bits));
        _vertices.Add(new Vertex(Vector2.Transform(new Vector2(place.Right, place.Y), toPixels), new Vector2(to.X, from.Y), bits));
        _vertices.Add(new Vertex(Vector2.Transform(new Vector2(place.Right, place.Bottom), toPixels), to, bits));
        _vertices.Add(new Vertex(Vector2.Transform(new Vector2(place.X, place.Bottom), toPixels), new Vector2(from.X, to.Y), bits));
    }

    /// <summary>Adds what another list has got since it had so many quads, with all corners moved.</summary>
    public void AddMoved(DrawList other, int firstQuad, in Matrix3x2 move)
    {
        int batch = other._batches.Count;
        while (batch > 0 && other._batches[batch - 1].EndQuad > firstQuad) batch--;
        for (int quad = firstQuad; quad < other.QuadCount; quad++)
        {
            if (quad >= other._batches[batch].EndQuad) batch++;
            Join(other._batches[batch].Page);
            for (int corner = quad * 4; corner < quad * 4 + 4; corner++)
            {
                Vertex old = other._vertices[corner];
                _vertices.Add(old with { Position = Vector2.Transform(old.Position, move) });
            }
        }
    }

    public void Fill(Rect place, in Matrix3x2 toPixels, Color color) => Quad(Region.White, toPixels, place, color);

    /// <summary>Keeps what follows inside an upright rectangle of the window, and inside the clips around it.</summary>
    public void PushClip(Rect pixels)
    {
        _clips.Push(_clip);
        _clip = _clip is { } outer ? outer.Shared(pixels) : pixels;
    }

    public void PopClip() => _clip = _clips.Pop();

    /// <summary>Whether anything of this rectangle is left by the clips. What is not need not be drawn.</summary>
    public bool Shows(Rect pixels) => _clip is not { } clip || clip.Overlaps(pixels);

    /// <summary>
    /// Begins a mask. What is drawn until <see cref="MaskIsReady"/> is not shown but gives its shape; what comes then,
    /// until <see cref="EndMask"/>, shows only inside of it, or only around it when the mask is a cut-out.
    /// </summary>
    public void BeginMask(bool cutOut = false)
    {
        _closedBatches = _batches.Count;
        _masks.Push((_batches.Count, 0, cutOut));
        _maskStep = cutOut ? MaskStep.Cut : MaskStep.Lay;
    }

    public void MaskIsReady()
    {
        (int from, _, bool cutOut) = _masks.Pop();
        _masks.Push((from, _batches.Count, cutOut));
        _maskStep = MaskStep.None;
        if (!cutOut) _maskDepth++;
    }

    public void EndMask()
    {
        (int from, int to, bool cutOut) = _masks.Pop();
        if (!cutOut) _maskDepth--;

        // The same shape once more takes the mask away again.
        for (int i = from; i < to; i++) _batches.Add(_batches[i] with { MaskStep = cutOut ? MaskStep.Mend : MaskStep.Lift });
        _closedBatches = _batches.Count;
    }

    private static uint Pack(Color color)
    {
        static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
        return Byte(color.R * color.A) | (Byte(color.G * color.A) << 8) | (Byte(color.B * color.A) << 16) | (Byte(color.A) << 24);
    }

    /// <summary>Counts the next quad to the last batch, or opens a new one where page or state differ.</summary>
    private void Join(Page page)
    {
        if (_batches.Count > _closedBatches)
        {
            Batch last = _batches[^1];
            if (last.Page == page && last.Blend == Blend && last.Clip == _clip
                && last.MaskDepth == _maskDepth && last.MaskStep == _maskStep)
            {
                _batches[^1] = last with { QuadCount = last.QuadCount + 1 };
                return;
            }
        }
        _batches.Add(new Batch(page, Blend, _clip, _maskDepth, _maskStep, _vertices.Count / 4, 1));
    }
}
