using System.Numerics;
using actor;
using core;

namespace environment;

/// <summary>
/// Camera of the room editor. Follows the player's drags and the held item, as a narrow window doesn't show the whole house. The
/// player character is not in the room meanwhile.
/// </summary>
internal sealed class RoomEditorCamera
{
    // Distance between the held item and the edge of the view, in world units.
    private const float Margin = 1;

    private readonly SceneObject _eye;

    /// <param name="room">Parent of the camera target, which is destroyed with it.</param>
    public RoomEditorCamera(SceneObject room)
    {
        _eye = room.AddChild("eye");
        MoveBy(Vector2.Zero);
        GLOBAL.CameraRig.Follow(_eye);
    }

    private static Rect Seen => Stage.Current.World.View.Area;

    public void MoveBy(Vector2 way) => _eye.Position = new Vector3(Seen.Middle + way, 0);

    /// <summary>Moves the view so that it shows this area. Called every frame, since the camera follows with a delay.</summary>
    public void KeepInSight(Rect thing)
    {
        Rect seen = Seen.Inset(Margin);
        Vector2 way = Vector2.Min(thing.Corner - seen.Corner, Vector2.Zero)
            + Vector2.Max(new Vector2(thing.Right - seen.Right, thing.Bottom - seen.Bottom), Vector2.Zero);
        if (way != Vector2.Zero) MoveBy(way);
    }

    /// <summary>Returns the camera to the player character.</summary>
    public void End()
    {
        GLOBAL.CameraRig.Follow(GLOBAL.Player.SceneObject!);
        if (!_eye.IsDestroyed) _eye.Destroy();
    }
}
