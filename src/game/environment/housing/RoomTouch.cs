using System.Numerics;

namespace environment;

/// <summary>Invisible element between the controls and the room. Converts taps and drags into positions in the room.</summary>
internal sealed class RoomTouch : Element
{
    // Called with positions in world units.
    public required Action<Vector2> Tapped { get; init; }
    public required Action<Vector2> Grabbed { get; init; }
    public required Action<Vector2> Dragged { get; init; }

    public override bool OnTouch(in Touch touch)
    {
        switch (touch.Kind)
        {
            case TouchKind.Press or TouchKind.DragEnd:
                return true;
            case TouchKind.Click:
                Tapped(ToWorld(touch.Point));
                return true;
            case TouchKind.DragStart:
                Grabbed(ToWorld(touch.Point - touch.Delta));
                Dragged(ToWorld(touch.Point));
                return true;
            case TouchKind.Drag:
                Dragged(ToWorld(touch.Point));
                return true;
            default:
                return false;
        }
    }

    protected override bool HitTest(Vector2 point) => true;

    private Vector2 ToWorld(Vector2 point) => Canvas!.Stage.World.PointAt(Vector2.Transform(point, ToWindow));
}
