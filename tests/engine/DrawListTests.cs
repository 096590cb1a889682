using System.Numerics;

namespace engine.tests;

public sealed class DrawListTests
{
    private readonly DrawList _list = new();

    [Fact]
    public void Consecutive_quads_with_the_same_clip_and_blend_share_a_batch()
    {
        Fill(3);
        _list.PushClip(new Rect(0, 0, 10, 10));
        _list.PushClip(new Rect(5, 5, 10, 10));
        Fill(2);
        _list.PopClip();
        _list.PopClip();
        _list.Blend = Blend.Multiply;
        Fill(1);

        Assert.Equal([3, 2, 1], SelectFromBatches(batch => batch.QuadCount));
        Assert.Equal([null, new Rect(5, 5, 5, 5), null], SelectFromBatches(batch => batch.Clip));
    }

    [Fact]
    public void Mask_shape_is_drawn_before_the_masked_content_and_again_to_remove_it()
    {
        _list.BeginMask();
        Fill(2);
        _list.EndMaskShape();
        Fill(1);
        _list.BeginMask(isCutOut: true);
        Fill(1);
        _list.EndMaskShape();
        Fill(1);
        _list.EndMask();
        _list.EndMask();
        Fill(1);

        Assert.Equal(
            [
                (MaskStep.AddMask, 0, 0), (MaskStep.None, 1, 2), (MaskStep.AddCutOut, 1, 3), (MaskStep.None, 1, 4),
                (MaskStep.RemoveCutOut, 1, 3), (MaskStep.RemoveMask, 0, 0), (MaskStep.None, 0, 5),
            ],
            SelectFromBatches(batch => (batch.MaskStep, batch.MaskDepth, batch.FirstQuad)));
    }

    private void Fill(int quads)
    {
        for (int i = 0; i < quads; i++) _list.Fill(new Rect(i, 0, 1, 1), Matrix3x2.Identity, Color.White);
    }

    private T[] SelectFromBatches<T>(Func<Batch, T> selector) => [.. _list.Batches.ToArray().Select(selector)];
}
