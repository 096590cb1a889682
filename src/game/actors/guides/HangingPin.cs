using System.Numerics;
using core;
using tovarine.util;
using userInterface;

namespace actor;

/// <summary>
/// The pin of an arrow through the village. It hangs over what she is to find next; as long as that lies beyond the edge of the screen,
/// it waits there and points at it. It hides neither a face nor what she reads.
/// </summary>
internal sealed class HangingPin(Kit kit) : GuidePin(kit)
{
    // How far from the edges of the screen it waits: over her things at hand, and so near the sides that she finds
    // the way out of a street when she goes to it.
    private static readonly Edges s_margins = new(100, -100, 100, 232);

    // In the world, around its middle: where it would hide a bubble or words.
    private const float HidingRadius = 0.5f;

    // On the screen, from the middle of her face to the pin or its label.
    private const float FaceRadius = 54;

    // How clear it becomes over the face of somebody else, and how soon: she may need it as long as he stands there.
    private const float OverFace = 0.5f, FadeSeconds = 0.2f;

    private readonly Stage _stage = kit.Stage;
    private readonly Clearing _clearing = new(kit.Stage);

    public bool IsSeen => IsVisible && Opacity > 0;

    // In the world: there it is tapped, too.
    private Rect Middle => new Rect(Canvas!.Object.Foot, default).Inset(-HidingRadius);

    /// <summary>Comes every frame while it is out.</summary>
    /// <param name="thing">The foot of what she is to find, in the world.</param>
    /// <param name="height">From there to its tip.</param>
    public void HangOver(Vector2 thing, Vector2 height)
    {
        bool isBeyondEdge = FindEdge(thing, thing + height, out Vector2 place);
        Vector2 over = _stage.Canvases.PointOver(place) - new Vector2(0, isBeyondEdge ? 0 : High);
        Shift = over with { Y = MathF.Min(over.Y, _stage.Canvases.Size.Y - High) };
        _clearing.Clear();
        _clearing.KeepClearOfSigns();
        Shift += _clearing.WayFrom(Area);
        Canvas!.Object.Position = new Vector3(_stage.World.PointAt(Shift * _stage.Canvases.PixelsPerUnit), 0);
        this.FadeTo(IsInTheWay() ? 0 : SystemLocator.ActorSystem.HasFaceIn(Middle) ? OverFace : 1, FadeSeconds);
        Point(isBeyondEdge ? thing - GLOBAL.Player.Position : -Vector2.UnitY, _stage.Now);
    }

    public void KeepClear(Clearing clearing)
    {
        clearing.KeepClearOf(Middle);
        KeepLabelClear(clearing);
    }

    /// <summary>Whoever stands at a door needs no pin there any more: it hides neither her face nor whoever waits beside her.</summary>
    private bool IsInTheWay()
    {
        Vector2 face = _stage.Canvases.PointOver(Faces.Over(GLOBAL.Player.Position).Middle);
        return Area.Inset(-FaceRadius).Contains(face)
            || GLOBAL.Player.SceneObject?.Get<ActionKey>()?.IsCalledFrom(Middle) == true;
    }

    /// <summary>Where the way to a thing leaves the screen. False, and its tip belongs over the thing, when she can see that.</summary>
    private bool FindEdge(Vector2 thing, Vector2 over, out Vector2 place)
    {
        float unit = _stage.Canvases.PixelsPerUnit;
        Vector2 window = _stage.World.View.Window, player = GLOBAL.Player.Position;
        Vector2 low = _stage.World.PointAt(new Vector2(s_margins.Left * unit, window.Y - s_margins.Bottom * unit));
        Vector2 high = _stage.World.PointAt(new Vector2(window.X - s_margins.Right * unit, s_margins.Top * unit));
        place = over;
        // A place fills the screen from top to bottom, and rooms are left at their lowest edge.
        if (place.X > low.X && place.X < high.X) return false;

        if (player.Y < low.Y) low.Y = MathF.Min(player.Y, thing.Y) - 2; // down there her things make room for her
        // At the end of a street she is beyond the edge herself.
        Vector2 start = Vector2.Clamp(player, low + Vector2.One, high - Vector2.One);
        return MathUtil.ClampToRectEdge([low, low with { Y = high.Y }, high, high with { Y = low.Y }], start, thing, out place);
    }
}
