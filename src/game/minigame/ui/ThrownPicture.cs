using System.Numerics;

namespace minigame;

/// <summary>Picture that flies in an arc and turns meanwhile.</summary>
internal sealed class ThrownPicture(float scale) : Prop(null, scale: scale)
{
    private const float TurnDegrees = 300;

    private Tween? _flight;

    /// <param name="picture">Picture to show until it has landed.</param>
    /// <param name="from">Start position of its center.</param>
    /// <param name="to">End position of its center.</param>
    /// <param name="height">Height of the arc above the straight line.</param>
    /// <param name="seconds">Duration.</param>
    /// <param name="onLanded">Called when the picture has arrived and disappeared.</param>
    public void Fly(UIPicture picture, Vector2 from, Vector2 to, float height, float seconds, Action? onLanded = null)
    {
        _flight?.Stop();
        Source = picture;
        _flight = Canvas!.Stage.Tweens.Run(0, 1, seconds, Move).Then(Land);
        Move(0);

        void Move(float progress)
        {
            Shift = Vector2.Lerp(from, to, progress) - new Vector2(0, 4 * height * progress * (1 - progress));
            Angle = TurnDegrees * progress * MathF.Sign(to.X - from.X);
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
        if (Source is not null) base.Paint(context.Moved(-Source.Picture.Bounds.Center * BasicScale));
    }
}
