using System.Numerics;
using core;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// The pin of a guide. It hangs over the target, or stays at the edge of the screen and points to a target beyond it. It moves
/// aside for HUD elements, and fades over faces and speech bubbles.
/// </summary>
internal sealed class WaypointPin(UITheme theme) : GuidePin(theme)
{
    // Distance from the edges of the screen for a target beyond them: above the item bar, and close enough to the sides to show
    // where a street ends. The upper one is above the screen, so that the way to a target far up at a side still crosses that side.
    private static readonly Edges s_margins = new(100, -100, 100, 232);

    // Extent of the pin to each side, in world units.
    private const float WorldRadius = 0.5f;

    // Smallest distance on the screen from the center of the player character's face to the pin or its label.
    private const float FaceRadius = 54;

    // Distance by which the lower edge moves below a player character who stands beyond it, in world units.
    private const float LowerEdgeMargin = 2;

    // Opacity over the face of another character, and duration of the change. The player may still need the pin there.
    private const float OpacityOverFace = 0.5f, FadeSeconds = 0.2f;

    private readonly Stage _stage = theme.Stage;
    private readonly FreeSpaceFinder _freeSpace = new(theme.Stage);

    public bool IsShown => IsVisible && Opacity > 0;

    // In world coordinates, around the position where the pin can be tapped.
    private Rect WorldBounds => new Rect(Canvas!.Object.Position2D, default).Inset(-WorldRadius);

    // The pin disappears in front of the player character's face or a speech bubble near her, since she is at the target then.
    private float TargetOpacity
    {
        get
        {
            if (CoversPlayerOrBubble()) return 0;

            return SystemLocator.ActorSystem.HasFaceIn(WorldBounds) ? OpacityOverFace : 1;
        }
    }

    /// <summary>Updates position and opacity. Called every frame while the guide is active.</summary>
    /// <param name="target">Position of the target's foot in the world.</param>
    /// <param name="tipOffset">Offset from there to the tip of the pin.</param>
    public void UpdatePosition(Vector2 target, Vector2 tipOffset)
    {
        bool isBeyondEdge = IsBeyondEdge(target, target + tipOffset, out Vector2 point);
        Vector2 position = _stage.Canvases.WorldToCanvas(point) - new Vector2(0, isBeyondEdge ? 0 : TargetDistance);
        Shift = position with { Y = MathF.Min(position.Y, _stage.Canvases.Size.Y - TargetDistance) };
        _freeSpace.Clear();
        _freeSpace.AvoidHud();
        Shift += _freeSpace.GetOffset(Area);
        Canvas!.Object.Position = new Vector3(_stage.World.PointAt(Shift * _stage.Canvases.PixelsPerUnit), 0);
        this.FadeTo(TargetOpacity, FadeSeconds);
        Point(isBeyondEdge ? target - GLOBAL.Player.Position : -Vector2.UnitY, _stage.Now);
    }

    /// <summary>Makes a floating text avoid the pin and its label.</summary>
    public void AvoidPin(FreeSpaceFinder freeSpace)
    {
        freeSpace.Avoid(WorldBounds);
        AvoidLabel(freeSpace);
    }

    private bool CoversPlayerOrBubble()
    {
        Vector2 face = _stage.Canvases.WorldToCanvas(FaceBounds.At(GLOBAL.Player.Position).Center);
        return Area.Inset(-FaceRadius).Contains(face)
            || GLOBAL.Player.SceneObject?.Get<NearbyPrompts>()?.HasBubbleIn(WorldBounds) == true;
    }

    /// <summary>
    /// Whether the target is beyond the edge of the screen. <paramref name="point"/> is then where the line to it leaves the screen,
    /// and otherwise <paramref name="tip"/>.
    /// </summary>
    private bool IsBeyondEdge(Vector2 target, Vector2 tip, out Vector2 point)
    {
        float pixelsPerUnit = _stage.Canvases.PixelsPerUnit;
        Vector2 window = _stage.World.View.WindowSize, player = GLOBAL.Player.Position;
        Vector2 lowerLeft = _stage.World.PointAt(new Vector2(s_margins.Left * pixelsPerUnit, window.Y - s_margins.Bottom * pixelsPerUnit));
        Vector2 upperRight = _stage.World.PointAt(new Vector2(window.X - s_margins.Right * pixelsPerUnit, s_margins.Top * pixelsPerUnit));
        point = tip;
        // Only the left and right edges count. A place fills the screen vertically, and rooms have their exit at the bottom.
        if (tip.X > lowerLeft.X && tip.X < upperRight.X) return false;

        if (player.Y < lowerLeft.Y) lowerLeft.Y = MathF.Min(player.Y, target.Y) - LowerEdgeMargin; // the item bar makes room there
        // At the end of a street, the player character may be beyond the edge herself.
        Vector2 start = Vector2.Clamp(player, lowerLeft + Vector2.One, upperRight - Vector2.One);
        ReadOnlySpan<Vector2> corners =
            [lowerLeft, lowerLeft with { Y = upperRight.Y }, upperRight, upperRight with { Y = lowerLeft.Y }];
        if (!MathUtil.ClampToRectEdge(corners, start, target, out Vector2 crossing)) return false;

        point = crossing;
        return true;
    }
}
