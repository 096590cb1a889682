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
        Render.Layer = door.IsSideways ? Layer.Ground : Layer.Standing;
    }
}
