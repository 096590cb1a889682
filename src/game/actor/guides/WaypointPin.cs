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
    // where a street ends.
    private static readonly Edges s_margins = new(100, -100, 100, 232);

    // Half the size of the area in the world where the pin would cover a speech bubble or a text.
    private const float HidingRadius = 0.5f;

    // Distance on the screen from the middle of the player character's face to the pin or its label.
    private const float FaceRadius = 54;

    // Opacity over the face of another character, and duration of the change. The player may still need the pin there.
    private const float OverFace = 0.5f, FadeSeconds = 0.2f;

    private readonly Stage _stage = theme.Stage;
    private readonly FreeSpaceFinder _freeSpace = new(theme.Stage);

    public bool IsSeen => IsVisible && Opacity > 0;

    // In world coordinates, around the position where the pin can be tapped.
    private Rect Middle => new Rect(Canvas!.Object.Foot, default).Inset(-HidingRadius);

    /// <summary>Updates position and opacity. Called every frame while the guide is active.</summary>
    /// <param name="thing">Position of the target's foot in the world.</param>
    /// <param name="height">Offset from there to the tip of the pin.</param>
    public void HangOver(Vector2 thing, Vector2 height)
    {
        bool isBeyondEdge = FindEdge(thing, thing + height, out Vector2 place);
        Vector2 over = _stage.Canvases.WorldToCanvas(place) - new Vector2(0, isBeyondEdge ? 0 : High);
        Shift = over with { Y = MathF.Min(over.Y, _stage.Canvases.Size.Y - High) };
        _freeSpace.Clear();
        _freeSpace.KeepClearOfSigns();
        Shift += _freeSpace.WayFrom(Area);
        Canvas!.Object.Position = new Vector3(_stage.World.PointAt(Shift * _stage.Canvases.PixelsPerUnit), 0);
        this.FadeTo(IsInTheWay() ? 0 : SystemLocator.ActorSystem.HasFaceIn(Middle) ? OverFace : 1, FadeSeconds);
        Point(isBeyondEdge ? thing - GLOBAL.Player.Position : -Vector2.UnitY, _stage.Now);
    }

    public void KeepClear(FreeSpaceFinder freeSpace)
    {
        freeSpace.Avoid(Middle);
        KeepLabelClear(freeSpace);
    }

    /// <summary>
    /// Whether the pin would cover the player character's face or a speech bubble near her. She is at the target then and doesn't
    /// need it.
    /// </summary>
    private bool IsInTheWay()
    {
        Vector2 face = _stage.Canvases.WorldToCanvas(FaceBounds.Over(GLOBAL.Player.Position).Middle);
        return Area.Inset(-FaceRadius).Contains(face)
            || GLOBAL.Player.SceneObject?.Get<ActionKey>()?.IsCalledFrom(Middle) == true;
    }

    /// <summary>
    /// Finds the point where the way to a target leaves the screen. Returns false if the target is visible, with the point above
    /// it.
    /// </summary>
    private bool FindEdge(Vector2 thing, Vector2 over, out Vector2 place)
    {
        float unit = _stage.Canvases.PixelsPerUnit;
        Vector2 window = _stage.World.View.Window, player = GLOBAL.Player.Position;
        Vector2 low = _stage.World.PointAt(new Vector2(s_margins.Left * unit, window.Y - s_margins.Bottom * unit));
        Vector2 high = _stage.World.PointAt(new Vector2(window.X - s_margins.Right * unit, s_margins.Top * unit));
        place = over;
        // Only the left and right edges count. A place fills the screen from top to bottom, and rooms have their exit at the
        // bottom.
        if (place.X > low.X && place.X < high.X) return false;

        if (player.Y < low.Y) low.Y = MathF.Min(player.Y, thing.Y) - 2; // the item bar makes room there
        // At the end of a street, the player character may be beyond the edge herself.
        Vector2 start = Vector2.Clamp(player, low + Vector2.One, high - Vector2.One);
        return MathUtil.ClampToRectEdge([low, low with { Y = high.Y }, high, high with { Y = low.Y }], start, thing, out place);
    }
}
