using System.Numerics;
using System.Runtime.InteropServices;

namespace engine;

/// <summary>
/// Draw commands of a frame, in drawing order and in window pixels. Refilled in every frame, without allocations once it has
/// grown.
/// </summary>
public sealed class DrawList
{
    private const int VerticesPerQuad = 4;

    private readonly List<Vertex> _vertices = new(capacity: 2048); // enough for a busy street
    private readonly List<Batch> _batches = [];
    private readonly Stack<Rect?> _clips = new();
    private readonly Stack<MaskShape> _masks = new();
    private Rect? _clip;
    private int _maskDepth;
    private MaskStep _maskStep;

    // Number of batches that take no more quads, because a mask began or ended after them.
    private int _closedBatches;

    /// <summary>Four per quad: upper left, upper right, lower right, lower left.</summary>
    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public int QuadCount => _vertices.Count / VerticesPerQuad;
    public ReadOnlySpan<Batch> Batches => CollectionsMarshal.AsSpan(_batches);

    /// <summary>Blend mode of the next quads.</summary>
    public Blend Blend { get; set; }

    /// <summary>Whether a visible picture is missing because it has no pixels yet.</summary>
    internal bool HasMissingPicture { get; private set; }

    /// <summary>Reports that a picture of this colour is missing because it has no pixels yet.</summary>
    internal void ReportMissingPicture(Color color) => HasMissingPicture |= color.A > 0;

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
        HasMissingPicture = false;
    }

    /// <summary>
    /// Draws a part of a page into <paramref name="area"/>, which <paramref name="toPixels"/> transforms to window pixels.
    /// </summary>
    public void AddQuad(in Region region, in Matrix3x2 toPixels, Rect area, Color color)
    {
        var texel = new Vector2(1f / region.Page.Width, 1f / region.Page.Height);
        Vector2 from = region.Pixels.Corner * texel, to = (region.Pixels.Corner + region.Pixels.Size) * texel;
        uint bits = Pack(color);

        AddToBatch(region.Page);
        _vertices.Add(new Vertex(Vector2.Transform(area.Corner, toPixels), from, bits));
        _vertices.Add(new Vertex(Vector2.Transform(new Vector2(area.Right, area.Y), toPixels), new Vector2(to.X, from.Y), bits));
        _vertices.Add(new Vertex(Vector2.Transform(new Vector2(area.Right, area.Bottom), toPixels), to, bits));
        _vertices.Add(new Vertex(Vector2.Transform(new Vector2(area.X, area.Bottom), toPixels), new Vector2(from.X, to.Y), bits));
    }

    /// <summary>
    /// Copies the quads of another list from <paramref name="firstQuad"/> on, and transforms their corners. The copies take the blend
    /// mode, clip and masks of this list.
    /// </summary>
    public void AddTransformed(DrawList other, int firstQuad, in Matrix3x2 transform)
    {
        int batch = other._batches.Count;
        while (batch > 0 && other._batches[batch - 1].EndQuad > firstQuad) batch--;
        for (int quad = firstQuad; quad < other.QuadCount; quad++)
        {
            if (quad >= other._batches[batch].EndQuad) batch++;
            AddToBatch(other._batches[batch].Page);
            for (int corner = 0; corner < VerticesPerQuad; corner++)
            {
                Vertex vertex = other._vertices[quad * VerticesPerQuad + corner];
                _vertices.Add(vertex with { Position = Vector2.Transform(vertex.Position, transform) });
            }
        }
    }

    public void Fill(Rect area, in Matrix3x2 toPixels, Color color) => AddQuad(Region.White, toPixels, area, color);

    /// <summary>Clips what follows to a rectangle in the window, within the clips that apply already.</summary>
    public void PushClip(Rect pixels)
    {
        _clips.Push(_clip);
        _clip = _clip is { } outer ? outer.Intersect(pixels) : pixels;
    }

    public void PopClip() => _clip = _clips.Pop();

    /// <summary>Whether any part of this rectangle lies inside the clips. If not, it need not be drawn.</summary>
    public bool OverlapsClip(Rect pixels) => _clip is not { } clip || clip.Overlaps(pixels);

    /// <summary>
    /// Begins a mask. What is drawn until <see cref="EndMaskShape"/> is invisible and defines its shape. What follows until
    /// <see cref="EndMask"/> is visible only inside this shape, or for a cut-out only outside.
    /// </summary>
    public void BeginMask(bool isCutOut = false)
    {
        _closedBatches = _batches.Count;
        _masks.Push(new MaskShape(FirstBatch: _batches.Count, EndBatch: _batches.Count, isCutOut));
        _maskStep = isCutOut ? MaskStep.AddCutOut : MaskStep.AddMask;
    }

    public void EndMaskShape()
    {
        MaskShape shape = _masks.Pop();
        _masks.Push(shape with { EndBatch = _batches.Count });
        _maskStep = MaskStep.None;
        if (!shape.IsCutOut) _maskDepth++;
    }

    public void EndMask()
    {
        MaskShape shape = _masks.Pop();
        if (!shape.IsCutOut) _maskDepth--;

        // Drawing the same shape again removes the mask.
        MaskStep removal = shape.IsCutOut ? MaskStep.RemoveCutOut : MaskStep.RemoveMask;
        for (int i = shape.FirstBatch; i < shape.EndBatch; i++) _batches.Add(_batches[i] with { MaskStep = removal });
        _closedBatches = _batches.Count;
    }

    private static uint Pack(Color color)
    {
        static uint Byte(float component) => (uint)(Math.Clamp(component, 0, 1) * 255 + 0.5f);
        return Byte(color.R * color.A) | (Byte(color.G * color.A) << 8) | (Byte(color.B * color.A) << 16) | (Byte(color.A) << 24);
    }

    /// <summary>Adds the next quad to the last batch, or starts a new one if the page or the state differs.</summary>
    private void AddToBatch(TexturePage page)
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
        _batches.Add(new Batch(page, Blend, _clip, _maskDepth, _maskStep, FirstQuad: QuadCount, QuadCount: 1));
    }

    /// <summary>The batches that draw the shape of a mask.</summary>
    private readonly record struct MaskShape(int FirstBatch, int EndBatch, bool IsCutOut);
}
