/*
 * Checks how a draw list groups filled quads into batches by clip, blend and mask. Each test
 * issues fills and state changes, then compares one or more properties of the resulting batches
 * through SelectFromBatches. No graphics device is involved, since the batches are plain data to
 * look at.
 */
using System.Numerics;

namespace engine.tests;

public sealed class DrawListTests
{
    private readonly DrawList _list = new();

    [Fact]
    public void Consecutive_quads_with_the_same_clip_and_blend_share_a_batch()
    {
        Fill(quads: 3);
        _list.PushClip(new Rect(0, 0, 10, 10));
        Fill(quads: 2);
        _list.PopClip();
        _list.Blend = Blend.Multiply;
        Fill(quads: 1);

        // The clip separates the first two batches. Popping it and changing the blend before the
        // last fill opens one new batch, not two.
        Assert.Equal([3, 2, 1], SelectFromBatches(batch => batch.QuadCount));
    }

    [Fact]
    public void Clip_inside_another_one_is_their_intersection()
    {
        _list.PushClip(new Rect(0, 0, 10, 10));
        _list.PushClip(new Rect(5, 5, 10, 10));
        Fill(quads: 1);
        _list.PopClip();
        _list.PopClip();
        Fill(quads: 1);

        // Both clips cover 5 to 10 on each axis, which leaves a square of 5. After both pops there
        // is no clip, which is null.
        Assert.Equal([new Rect(5, 5, 5, 5), null], SelectFromBatches(batch => batch.Clip));
    }

    [Fact]
    public void Mask_shape_is_drawn_before_the_masked_content_and_again_to_remove_it()
    {
        _list.BeginMask();
        Fill(quads: 2);
        _list.EndMaskShape();
        Fill(quads: 1);
        _list.BeginMask(isCutOut: true);
        Fill(quads: 1);
        _list.EndMaskShape();
        Fill(quads: 1);
        _list.EndMask();
        _list.EndMask();
        Fill(quads: 1);

        (MaskStep Step, int Depth, int FirstQuad)[] expected =
        [
            (MaskStep.AddMask, Depth: 0, FirstQuad: 0),
            (MaskStep.None, Depth: 1, FirstQuad: 2),
            (MaskStep.AddCutOut, Depth: 1, FirstQuad: 3),
            (MaskStep.None, Depth: 1, FirstQuad: 4),
            (MaskStep.RemoveCutOut, Depth: 1, FirstQuad: 3),
            (MaskStep.RemoveMask, Depth: 0, FirstQuad: 0),
            (MaskStep.None, Depth: 0, FirstQuad: 5),
        ];
        // Quads 0 and 1 form the mask and quad 3 the cut-out. Ending them draws the same quads
        // again, innermost first, without adding any, so the last fill is quad 5. The mask raises
        // the depth to 1, while the cut-out leaves it there.
        Assert.Equal(expected, SelectFromBatches(batch => (batch.MaskStep, batch.MaskDepth, batch.FirstQuad)));
    }

    private void Fill(int quads)
    {
        for (int i = 0; i < quads; i++) _list.Fill(new Rect(i, 0, 1, 1), Matrix3x2.Identity, Color.White);
    }

    private T[] SelectFromBatches<T>(Func<Batch, T> selector) => [.. _list.Batches.ToArray().Select(selector)];
}
