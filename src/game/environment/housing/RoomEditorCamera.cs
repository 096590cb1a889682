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

    private readonly SceneObject _target;

    /// <param name="room">Parent of the camera target, which is destroyed with it.</param>
    public RoomEditorCamera(SceneObject room)
    {
        _target = room.AddChild("camera target");
        MoveBy(Vector2.Zero);
        GLOBAL.CameraRig.Follow(_target);
    }

    private static Rect VisibleArea => Stage.Current.World.View.Area;

    public void MoveBy(Vector2 offset) => _target.Position = new Vector3(VisibleArea.Center + offset, 0);

    /// <summary>Moves the view so that it shows this area. Called every frame, since the camera follows with a delay.</summary>
    public void KeepInView(Rect area)
    {
        Rect innerArea = VisibleArea.Inset(Margin);
        Vector2 offset = Vector2.Min(area.Corner - innerArea.Corner, Vector2.Zero)
            + Vector2.Max(new Vector2(area.Right - innerArea.Right, area.Bottom - innerArea.Bottom), Vector2.Zero);
        if (offset != Vector2.Zero) MoveBy(offset);
    }

    /// <summary>Returns the camera to the player character.</summary>
    public void End()
    {
        GLOBAL.CameraRig.Follow(GLOBAL.Player.SceneObject!);
        if (!_target.IsDestroyed) _target.Destroy();
    }
}
