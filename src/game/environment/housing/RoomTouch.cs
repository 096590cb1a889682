using System.Numerics;

namespace environment;

/// <summary>Invisible element between the controls and the room. Converts taps and drags into positions in the room.</summary>
internal sealed class RoomTouch : Element
{
    /// <summary>Called with the position of a tap, in world units.</summary>
    public required Action<Vector2> Tapped { get; init; }

    /// <summary>Called when a drag begins, with the position where the pointer was pressed, in world units.</summary>
    public required Action<Vector2> Grabbed { get; init; }

    /// <summary>Called with each position of the pointer during a drag, in world units.</summary>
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
                Vector2 pressPoint = touch.Point - touch.Delta;
                Grabbed(ToWorld(pressPoint));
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
