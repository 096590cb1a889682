using System.Numerics;

namespace minigame;

/// <summary>Something that flies through the air in a bow, and turns meanwhile.</summary>
internal sealed class Toss(float scale) : Prop(null, scale: scale)
{
    private const float Turn = 300;

    private readonly float _size = scale;
    private Tween? _flight;

    /// <param name="thing">What flies.</param>
    /// <param name="from">Its middle at first.</param>
    /// <param name="to">Where it lands.</param>
    /// <param name="height">How far it rises above the straight way.</param>
    /// <param name="seconds">How long it flies.</param>
    /// <param name="onLanded">Runs when it is there, and gone.</param>
    public void Fly(Piece thing, Vector2 from, Vector2 to, float height, float seconds, Action? onLanded = null)
    {
        _flight?.Stop();
        Piece = thing;
        _flight = Canvas!.Stage.Tweens.Run(0, 1, seconds, Move).Then(Land);
        Move(0);

        void Move(float share)
        {
            Shift = Vector2.Lerp(from, to, share) - new Vector2(0, 4 * height * share * (1 - share));
            Angle = Turn * share * MathF.Sign(to.X - from.X);
        }

        void Land()
        {
            Piece = null;
            onLanded?.Invoke();
        }
    }

    // Things of the bag have their 0,0 in a corner.
    protected override void Paint(in Brush brush)
    {
        if (Piece is not null) base.Paint(brush.Moved(-Piece.Picture.Bounds.Middle * _size));
    }
}
