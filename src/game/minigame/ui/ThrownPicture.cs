using System.Numerics;

namespace minigame;

/// <summary>Picture that flies in an arc and turns meanwhile.</summary>
internal sealed class Toss(float scale) : Prop(null, scale: scale)
{
    private const float Turn = 300;

    private readonly float _size = scale;
    private Tween? _flight;

    /// <param name="thing">The picture.</param>
    /// <param name="from">Start position of its center.</param>
    /// <param name="to">End position of its center.</param>
    /// <param name="height">Height of the arc above the straight line.</param>
    /// <param name="seconds">Duration.</param>
    /// <param name="onLanded">Called when the picture has arrived and disappeared.</param>
    public void Fly(UIPicture thing, Vector2 from, Vector2 to, float height, float seconds, Action? onLanded = null)
    {
        _flight?.Stop();
        Source = thing;
        _flight = Canvas!.Stage.Tweens.Run(0, 1, seconds, Move).Then(Land);
        Move(0);

        void Move(float share)
        {
            Shift = Vector2.Lerp(from, to, share) - new Vector2(0, 4 * height * share * (1 - share));
            Angle = Turn * share * MathF.Sign(to.X - from.X);
        }

        void Land()
        {
            Source = null;
            onLanded?.Invoke();
        }
    }

    // Item icons have their origin in a corner, so they are centered here.
    protected override void Paint(in DrawContext context)
    {
        if (Source is not null) base.Paint(context.Moved(-Source.Picture.Bounds.Middle * _size));
    }
}
