using System.Numerics;

namespace environment;

/// <summary>Lies between the buttons and the room, and feels where in the room she taps and drags.</summary>
internal sealed class RoomTouch : Element
{
    // All of them get points of the world.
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
                Tapped(InRoom(touch.Point));
                return true;
            case TouchKind.DragStart:
                Grabbed(InRoom(touch.Point - touch.Moved));
                Dragged(InRoom(touch.Point));
                return true;
            case TouchKind.Drag:
                Dragged(InRoom(touch.Point));
                return true;
            default:
                return false;
        }
    }

    protected override bool Covers(Vector2 point) => true;

    private Vector2 InRoom(Vector2 point) => Canvas!.Stage.World.PointAt(Vector2.Transform(point, ToWindow));
}
