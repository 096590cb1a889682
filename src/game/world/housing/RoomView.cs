using System.Numerics;
using actor;
using core;

namespace environment;

/// <summary>
/// Where she looks while she furnishes: she is not there herself, and a narrow window does not show all of her house. The view
/// goes where she pulls it, and with what she holds.
/// </summary>
internal sealed class RoomView
{
    // So much of the room is still seen around what she holds.
    private const float Margin = 1;

    private readonly SceneObject _eye;

    /// <param name="room">As long as that is there.</param>
    public RoomView(SceneObject room)
    {
        _eye = room.AddChild("eye");
        MoveBy(Vector2.Zero);
        GLOBAL.CameraRig.Follow(_eye);
    }

    private static Rect Seen => Stage.Current.World.View.Area;

    public void MoveBy(Vector2 way) => _eye.Position = new Vector3(Seen.Middle + way, 0);

    /// <summary>Comes every frame: while the view still glides, there is less and less to make up for.</summary>
    public void KeepInSight(Rect thing)
    {
        Rect seen = Seen.Inset(Margin);
        Vector2 way = Vector2.Min(thing.Corner - seen.Corner, Vector2.Zero)
            + Vector2.Max(new Vector2(thing.Right - seen.Right, thing.Bottom - seen.Bottom), Vector2.Zero);
        if (way != Vector2.Zero) MoveBy(way);
    }

    /// <summary>The view goes back to her.</summary>
    public void End()
    {
        GLOBAL.CameraRig.Follow(GLOBAL.Player.SceneObject!);
        if (!_eye.IsDestroyed) _eye.Destroy();
    }
}
