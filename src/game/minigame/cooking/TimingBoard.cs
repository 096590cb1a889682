using System.Numerics;

namespace minigame;

/// <summary>
/// The board above a pan: shows the target zones of a <see cref="Main"/>, and the ingredient that slides towards them.
/// </summary>
internal sealed class TimingBoard : Prop
{
    // Positions and sizes on the board, from its upper left corner.
    private const float BoardHeight = 180;
    private const float Middle = 598;
    private const float ZoneTop = 82;
    private const float ZoneHeight = 50;
    private const float SpanTop = 102;
    private const float ThingTop = -20;
    private const float ThingScale = 1.7f;

    // Distance over which an ingredient grows to its full size at the start of the board.
    private const float GrowLength = 50;

    private readonly Main _main;
    private readonly IReadOnlyList<UIPicture> _things;
    private readonly float _scale;
    private readonly UIPicture _great;
    private readonly UIPicture _perfect;
    private readonly UIPicture _span;

    /// <param name="pictures">Source of the pictures.</param>
    /// <param name="main">Rules and state of the pan.</param>
    /// <param name="things">Icons of the ingredients.</param>
    /// <param name="place">Upper left corner.</param>
    /// <param name="scale">Scale of the board.</param>
    public TimingBoard(PictureStore pictures, Main main, IReadOnlyList<UIPicture> things, Vector2 place, float scale)
        : base(pictures.Get("minigames/cooking/board"), place.X, place.Y, scale)
    {
        (_main, _things, _scale) = (main, things, scale);
        _great = new UIPicture(pictures.Get("minigames/cooking/zone-great"), new Edges(12, 12, 12, 12));
        _perfect = new UIPicture(pictures.Get("minigames/cooking/zone-perfect"), new Edges(12, 12, 12, 12));
        _span = pictures.Get("minigames/cooking/span");
    }

    /// <summary>
    /// Seconds since the last fixed update. The ingredient's position is extrapolated by them, so that it moves smoothly.
    /// </summary>
    public float SinceStep { get; set; }

    public float Bottom => Y + BoardHeight * _scale;

    /// <summary>Center of the perfect zone's lower edge.</summary>
    public Vector2 Goal => new Vector2(X, Y) + new Vector2(Middle + _main.FirstTarget.MidPos, ZoneTop + ZoneHeight) * _scale;

    /// <summary>Center of the sliding ingredient.</summary>
    public Vector2 Thing => new Vector2(X, Y) + new Vector2(Middle + ThingX, ThingTop + 32 * ThingScale) * _scale;

    protected override void Paint(in DrawContext context)
    {
        base.Paint(context);
        DrawContext inside = context.Scaled(_scale, Vector2.Zero);
        Draw(inside, _great, _main.SecondTargetLeft);
        Draw(inside, _perfect, _main.FirstTarget);
        Draw(inside, _great, _main.SecondTargetRight);
        if (!_main.IsSliding) return;

        Draw(context, _span, new Vector2(ThingX - 25, SpanTop), 1);
        float grown = Math.Clamp((Main.Start - ThingX) / GrowLength, 0.1f, 1);
        Vector2 middle = new(Middle + ThingX, ThingTop + 32 * ThingScale);
        Vector2 place = new(ThingX - 32 * ThingScale, ThingTop);
        Draw(context.Scaled(grown, middle * _scale), _things[_main.CurrentIndex], place, ThingScale);
    }

    private float ThingX => _main.X - _main.Speed * SinceStep;

    private static void Draw(in DrawContext context, UIPicture zone, MainTarget target) =>
        context.Draw(zone, new Rect(Middle + target.MinPos, ZoneTop, target.SizeX, ZoneHeight));

    private void Draw(in DrawContext context, UIPicture picture, Vector2 place, float scale)
    {
        Rect bounds = picture.Picture.Bounds;
        context.Draw(picture, new Rect((place + new Vector2(Middle, 0) + bounds.Corner * scale) * _scale, bounds.Size * scale * _scale));
    }
}
