using System.Numerics;

namespace minigame;

/// <summary>What she sees of a <see cref="Main"/> over the pan: the zones, and what slides towards them.</summary>
internal sealed class Board : Prop
{
    // The upper left corner of the board is the 0,0 of all these.
    private const float BoardHeight = 180;
    private const float Middle = 598;
    private const float ZoneTop = 82;
    private const float ZoneHeight = 50;
    private const float SpanTop = 102;
    private const float ThingTop = -20;
    private const float ThingScale = 1.7f;

    // So far from the end of the board it is full grown.
    private const float GrowLength = 50;

    private readonly Main _main;
    private readonly IReadOnlyList<Piece> _things;
    private readonly float _scale;
    private readonly Piece _great;
    private readonly Piece _perfect;
    private readonly Piece _span;

    /// <param name="pictures">Where it has its parts from.</param>
    /// <param name="main">What it shows.</param>
    /// <param name="things">What goes into the pan.</param>
    /// <param name="place">Where it lies.</param>
    /// <param name="scale">How large it is.</param>
    public Board(PictureStore pictures, Main main, IReadOnlyList<Piece> things, Vector2 place, float scale)
        : base(pictures.Get("minigames/cooking/board"), place.X, place.Y, scale)
    {
        (_main, _things, _scale) = (main, things, scale);
        _great = new Piece(pictures.Get("minigames/cooking/zone-great"), new Edges(12, 12, 12, 12));
        _perfect = new Piece(pictures.Get("minigames/cooking/zone-perfect"), new Edges(12, 12, 12, 12));
        _span = pictures.Get("minigames/cooking/span");
    }

    /// <summary>How much time has passed since things last moved: what she sees does not stumble.</summary>
    public float SinceStep { get; set; }

    public float Bottom => Y + BoardHeight * _scale;

    /// <summary>Under the perfect zone.</summary>
    public Vector2 Goal => new Vector2(X, Y) + new Vector2(Middle + _main.FirstTarget.MidPos, ZoneTop + ZoneHeight) * _scale;

    /// <summary>The middle of what slides there.</summary>
    public Vector2 Thing => new Vector2(X, Y) + new Vector2(Middle + ThingX, ThingTop + 32 * ThingScale) * _scale;

    protected override void Paint(in Brush brush)
    {
        base.Paint(brush);
        Brush inside = brush.Scaled(_scale, Vector2.Zero);
        Draw(inside, _great, _main.SecondTargetLeft);
        Draw(inside, _perfect, _main.FirstTarget);
        Draw(inside, _great, _main.SecondTargetRight);
        if (!_main.IsSliding) return;

        Draw(brush, _span, new Vector2(ThingX - 25, SpanTop), 1);
        float grown = Math.Clamp((Main.Start - ThingX) / GrowLength, 0.1f, 1);
        Vector2 middle = new(Middle + ThingX, ThingTop + 32 * ThingScale);
        Vector2 place = new(ThingX - 32 * ThingScale, ThingTop);
        Draw(brush.Scaled(grown, middle * _scale), _things[_main.CurrentIndex], place, ThingScale);
    }

    private float ThingX => _main.X - _main.Speed * SinceStep;

    private static void Draw(in Brush brush, Piece zone, MainTarget target) =>
        brush.Draw(zone, new Rect(Middle + target.MinPos, ZoneTop, target.SizeX, ZoneHeight));

    private void Draw(in Brush brush, Piece piece, Vector2 place, float scale)
    {
        Rect bounds = piece.Picture.Bounds;
        brush.Draw(piece, new Rect((place + new Vector2(Middle, 0) + bounds.Corner * scale) * _scale, bounds.Size * scale * _scale));
    }
}
