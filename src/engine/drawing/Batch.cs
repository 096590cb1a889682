namespace engine;

/// <summary>Whether a batch is visible, or invisibly adds or removes the shape of a mask or of a cut-out.</summary>
public enum MaskStep { None, AddMask, RemoveMask, AddCutOut, RemoveCutOut }

/// <summary>
/// Consecutive quads that are drawn in one call. They are visible inside the clip, on pixels that lie in as many masks as the mask
/// depth says, and in no cut-out. The shape of a mask has the depth around it: that of an outermost mask is drawn at depth 0, and
/// what the mask shows at depth 1.
/// </summary>
public readonly record struct Batch(TexturePage Page, Blend Blend, Rect? Clip, int MaskDepth, MaskStep MaskStep, int FirstQuad,
    int QuadCount)
{
    public int EndQuad => FirstQuad + QuadCount;
}
