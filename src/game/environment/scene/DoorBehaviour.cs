namespace environment;

/// <summary>View of a door. The wall leaves a gap for it: see <see cref="WallBehaviour"/>.</summary>
public sealed class DoorBehaviour(DoorItem door) : GridObjectBehaviour
{
    public override GridObjectItem GridObject => door;

    public override void RefreshRender(WorldGrid world)
    {
        base.RefreshRender(world);
        var data = (DoorData)door.Data;
        Render.Picture = door.IsSideways ? data.side : data.front;
        Render.IsMirrored = door.Facing is Facing.Bottom or Facing.Left;

        // A door that is not placed yet is a preview, which is drawn above everything else.
        Render.Layer = !door.IsSideways ? Layer.Standing : door.World is null ? Layer.Front : Layer.Ground;
    }
}
