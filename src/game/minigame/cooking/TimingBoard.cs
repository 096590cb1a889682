using System.Numerics;

namespace minigame;

/// <summary>
/// The board above a pan: shows the target zones, and the ingredient that slides towards them.
/// </summary>
internal sealed class TimingBoard : Prop
{
    // Positions and sizes on the board, from its upper left corner.
    private const float BoardHeight = 180;
    private const float CenterX = 598;
    private const float ZoneTop = 82;
    private const float ZoneHeight = 50;

    // The mark below an ingredient shows the width that has to overlap a zone.
    private const float HitWidthTop = 102, HalfHitWidth = 25;
    private const float IngredientTop = -20;
    private const float IngredientScale = 1.7f;
    private const float HalfIconSize = 32;

    // Distance over which an ingredient grows to its full size at the start of the board.
    private const float GrowLength = 50;

    private readonly Main _pan;
    private readonly IReadOnlyList<UIPicture> _ingredientIcons;
    private readonly UIPicture _greatZone;
    private readonly UIPicture _perfectZone;
    private readonly UIPicture _hitWidth;

    public TimingBoard(PictureStore pictures, Main pan, IReadOnlyList<UIPicture> ingredientIcons, Vector2 position, float scale)
        : base(pictures.Get("minigames/cooking/board"), position.X, position.Y, scale)
    {
        _pan = pan;
        _ingredientIcons = ingredientIcons;
        _greatZone = new UIPicture(pictures.Get("minigames/cooking/zone-great"), new Edges(12, 12, 12, 12));
        _perfectZone = new UIPicture(pictures.Get("minigames/cooking/zone-perfect"), new Edges(12, 12, 12, 12));
        _hitWidth = pictures.Get("minigames/cooking/span");
    }

    /// <summary>
    /// Seconds since the last fixed update. The ingredient's position is extrapolated by them, so that it moves smoothly.
    /// </summary>
    public float SecondsSinceFixedUpdate { get; set; }

    public float Bottom => Y + BoardHeight * BasicScale;

    /// <summary>Center of the perfect zone's lower edge.</summary>
    public Vector2 PerfectZonePosition =>
        new Vector2(X, Y) + new Vector2(CenterX + _pan.PerfectZone.MidPos, ZoneTop + ZoneHeight) * BasicScale;

    /// <summary>Center of the sliding ingredient.</summary>
    public Vector2 IngredientPosition =>
        new Vector2(X, Y) + new Vector2(CenterX + IngredientX, IngredientTop + HalfIconSize * IngredientScale) * BasicScale;

    protected override void Paint(in DrawContext context)
    {
        base.Paint(context);
        DrawContext boardContext = context.Scaled(BasicScale, Vector2.Zero);
        Draw(boardContext, _greatZone, _pan.LeftGreatZone);
        Draw(boardContext, _perfectZone, _pan.PerfectZone);
        Draw(boardContext, _greatZone, _pan.RightGreatZone);
        if (!_pan.IsSliding) return;

        Draw(context, _hitWidth, new Vector2(IngredientX - HalfHitWidth, HitWidthTop), scale: 1);
        float growth = Math.Clamp((Main.StartX - IngredientX) / GrowLength, 0.1f, 1);
        Vector2 center = new(CenterX + IngredientX, IngredientTop + HalfIconSize * IngredientScale);
        Vector2 position = new(IngredientX - HalfIconSize * IngredientScale, IngredientTop);
        Draw(context.Scaled(growth, center * BasicScale), _ingredientIcons[_pan.CurrentIndex], position, IngredientScale);
    }

    private float IngredientX => _pan.X - _pan.Speed * SecondsSinceFixedUpdate;

    private static void Draw(in DrawContext context, UIPicture zone, MainTarget target) =>
        context.Draw(zone, new Rect(CenterX + target.MinPos, ZoneTop, target.SizeX, ZoneHeight));

    private void Draw(in DrawContext context, UIPicture picture, Vector2 position, float scale)
    {
        Rect bounds = picture.Picture.Bounds;
        context.Draw(picture,
            new Rect((position + new Vector2(CenterX, 0) + bounds.Corner * scale) * BasicScale, bounds.Size * scale * BasicScale));
    }
}
